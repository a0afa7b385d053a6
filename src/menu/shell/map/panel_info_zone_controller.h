#pragma once
// One of the four panels that tell of a building, each for a side of it.

#include "menu/common.h"
#include "menu/shell/map/building_choices.h"
#include "menu/shell/map/building_hover_glow.h"

namespace menu {

class PanelInfoZoneController : public Component, public engine::HoverHandler {
 public:
  Ref<Group> group;
  Ref<Text> nameText;
  Ref<BuildingChoicePanel> choicePanel;
  float fadeDuration = 0.18f;
  std::string constructionSuffix = "<color=#BB5555><size=14>En construction</size></color>";
  Vec2 offset;  // pixels
  FIELDS(PanelInfoZoneController, group, nameText, choicePanel, fadeDuration, constructionSuffix, offset)

  bool IsShowing() const { return _isShowing; }  // or fading in
  float Alpha() const { return group ? group->alpha : 1; }
  BuildingChoiceButton* FindChoice(MapAction action) const;
  Rect GetContentWorldBounds() const;

  void Prepare(BuildingHoverGlow& building, const Object* anchor);  // it can be measured afterwards
  void MoveBy(Vec2 pixels);
  void FadeIn() { FadeTo(1); }
  void FadeOut() { FadeTo(0); }
  void HideImmediate();

  void Created() override;
  void Disabled() override { HideImmediate(); }  // a fade would end half-way
  void PointerEnter(engine::PointerEvent&) override;
  void PointerExit(engine::PointerEvent& event) override;

 private:
  void Fill(BuildingHoverGlow& building);
  void FadeTo(float target);

  Ref<BuildingHoverGlow> _filledFor;
  engine::SequenceHandle _fade;
  bool _isShowing = false;
};

// Fades while the banner of a search lies over it.
struct GivesWayToBanner : Component {
  void Late() override;
};

}  // namespace menu
