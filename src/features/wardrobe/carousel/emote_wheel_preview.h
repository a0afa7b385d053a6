#pragma once
// The ring of slots on which the editor shows the wheel. Its geometry is measured, so any arrangement will do.

#include "features/common.h"
#include "match/companions/wheel/emote_wheel_surface.h"

namespace features {

class EmoteWheelPreview : public Component {
 public:
  static constexpr float HighlightScale = 1.08f;
  static constexpr Color MoveHighlight{0, 0.85f, 1, 1}, BorderHighlight{0.2f, 0.5f, 0.9f, 1};

  // By slot.
  std::vector<Ref<Graphic>> moveableParts, borders;
  std::vector<Ref<Picture>> emoteImages;
  FIELDS(EmoteWheelPreview, moveableParts, borders, emoteImages)

  void Prepare(match::EmoteWheelGestures& editor);  // who hears of all clicks and drags on it
  void Show(const std::vector<Ref<Sprite>>& icons);
  int SlotIndexAt(Vec2 pixel) const;  // -1 in the hub and outside the ring
  void HighlightSlot(int slot);       // -1: none
  int Highlighted() const { return _highlighted; }

 private:
  void Measure();

  std::vector<float> _angles;  // degrees
  Vec2 _center;
  float _meanRadius = 0;
  Ref<match::EmoteWheelSurface> _surface;
  int _highlighted = -1;
  Color _restingBorder;
};

}  // namespace features
