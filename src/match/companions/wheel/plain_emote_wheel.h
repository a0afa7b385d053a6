#pragma once
// The flat wheel of emotes that stands in where the crown can't be loaded: the children of an object whose names begin
// with "emoteChoice".

#include "engine/ui/picture.h"
#include "match/companions/wheel/wheel_slots.h"

namespace match {

struct PlainWheelLook {
  float hoverDuration = 0.5f;  // seconds of game time
  float defaultMoveableScale = 0.83736f;
  float deadZoneRadius = 30;
  Color defaultMoveableColor, hoverMoveableColor{0, 0.85f, 1};
  Color defaultBorderColor{0, 0, 0}, hoverBorderColor{0.2f, 0.5f, 0.9f};
};

class PlainEmoteWheel {
 public:
  static constexpr float OuterRadius = 210;

  PlainEmoteWheel(Component& owner, const PlainWheelLook& look) : _owner(owner), _look(look) {}

  void CacheSlots(const Object& wheel);
  void SetEmotes(EmoteList emotes);  // all slots are at rest then
  int Pick(Vec2 point) const;        // -1: none
  void MoveHover(int from, int to);

 private:
  struct EmoteSlot {
    Ref<Object> root, moveablePart;
    Ref<engine::Picture> imageEmote;
    std::vector<Ref<engine::Graphic>> borderGraphics;
    engine::SequenceHandle hoverTween;
  };
  void AnimateSlotHover(int index, bool isEntering);
  void ShowHover(const EmoteSlot& slot, float hover) const;

  Component& _owner;
  const PlainWheelLook& _look;
  std::vector<EmoteSlot> _slots;
  unsigned _filled = 0;  // a bit for each slot
};

}  // namespace match
