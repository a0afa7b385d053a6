#pragma once
// A finger cannot hover, so phones show the names of all buildings: below each, else above it, else wherever near it
// there is room between the bars and the other names.

#include "menu/shell/map/building_hover_glow.h"
#include "menu/shell/phone/phone_canvas.h"

namespace menu {

// Where a label may stand.
struct LabelRoom {
  Rect area;
  std::vector<Rect> avoid;

  bool Blocked(Vec2 centre, Vec2 size) const;
  std::optional<Vec2> TryFreeSpot(Vec2 from, Vec2 size) const;  // straight up first, then in rings
};

class BuildingLabels {
 public:
  explicit BuildingLabels(const PhoneCanvas& canvas) : _canvas(canvas) {}

  void Build();
  void Place(Ref<Object> news);

 private:
  struct Label {
    Ref<BuildingHoverGlow> building;
    Ref<Object> object;
    Ref<Text> text;
  };
  Label MakeLabel(BuildingHoverGlow& building, Object& namePanel) const;
  void MeasureRoom(Ref<Object> news);
  std::optional<Vec2> FindPlace(const BuildingHoverGlow& building, Vec2 size) const;
  Vec2 LabelPos(const BuildingHoverGlow& building, PanelSide side) const;

  const PhoneCanvas& _canvas;
  Ref<Object> _root;
  std::vector<Label> _labels;
  LabelRoom _room;
};

}  // namespace menu
