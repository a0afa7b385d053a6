/*
 * Lights the slots of a flat wheel as the pointer moves over them. CacheSlots must run first,
 * since the order of the children it finds becomes the order of the slots. SetEmotes then fills
 * them from the front and notes them in _filled, by which Pick turns a point into an index.
 * MoveHover takes such indices and fades the slots concerned.
 */
#include "match/companions/wheel/plain_emote_wheel.h"

#include "base/maths.h"
#include "base/text.h"
#include "content/device/art.h"

namespace match {

using engine::Graphic;

void PlainEmoteWheel::CacheSlots(const Object& wheel) {
  _slots.clear();
  for (Object* child : wheel.Children()) {
    if (!base::Lower(child->Name()).starts_with("emotechoice")) continue;
    EmoteSlot& slot = _slots.emplace_back(EmoteSlot{.root = child, .moveablePart = child->Find("emoteMoveablePart")});
    if (const Object* image = child->Find("emoteMoveablePart/ImageEmote"))
      slot.imageEmote = image->Get<engine::Picture>();
    if (const Object* border = child->Find("emoteMoveablePart/Border"))
      for (Graphic* graphic : border->AllInChildren<Graphic>(engine::Inactive::Include))
        slot.borderGraphics.emplace_back(graphic);
  }
}

void PlainEmoteWheel::SetEmotes(EmoteList emotes) {
  _filled = 0;
  for (std::size_t i = 0; i < _slots.size(); ++i) {
    EmoteSlot& slot = _slots[i];
    // A fade still running would overwrite the look of rest that is set next.
    slot.hoverTween.Stop();
    ShowHover(slot, 0);
    engine::SetActive(slot.root, i < emotes.size());
    if (i >= emotes.size()) continue;
    _filled |= 1u << i;
    if (Ref<engine::Sprite> icon = content::Load(emotes[i]->icon)) engine::SetSprite(slot.imageEmote, icon);
  }
}

int PlainEmoteWheel::Pick(Vec2 point) const {
  if (point.Length() < _look.deadZoneRadius || point.Length() > OuterRadius) return -1;
  // Filled slots leave no gaps: with only 0 to 2 filled, an angle of 180 is 90 from slot 0 and 150
  // from the others, so slot 0 is picked.
  return NearestSlot(_filled, AngleOf(point));
}

void PlainEmoteWheel::MoveHover(int from, int to) {
  if (from >= 0) AnimateSlotHover(from, false);
  if (to >= 0) AnimateSlotHover(to, true);
}

void PlainEmoteWheel::AnimateSlotHover(int index, bool isEntering) {
  EmoteSlot& slot = _slots[static_cast<std::size_t>(index)];
  // The tween holds a reference into _slots, which must not grow or be cleared while it runs.
  // Leaving plays the curve backwards, from 1 to 0.
  slot.hoverTween.Restart(_owner, engine::Tween(_look.hoverDuration, [this, &slot, isEntering](float t) {
                            ShowHover(slot, base::Smoothstep(isEntering ? t : 1 - t));
                          }));
}

void PlainEmoteWheel::ShowHover(const EmoteSlot& slot, float hover) const {
  if (!slot.moveablePart) return;
  engine::SetScale(slot.moveablePart, base::Lerp(_look.defaultMoveableScale, 1.0f, hover));
  engine::SetColor(slot.moveablePart->Get<Graphic>(),
                   base::Lerp(_look.defaultMoveableColor, _look.hoverMoveableColor, hover));
  for (const auto& border : slot.borderGraphics)
    engine::SetColor(border, base::Lerp(_look.defaultBorderColor, _look.hoverBorderColor, hover));
}

}  // namespace match
