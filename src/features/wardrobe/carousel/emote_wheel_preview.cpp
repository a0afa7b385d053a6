/*
 * Makes a ring of slot pictures answer to the pointer, however it is laid out. Prepare measures
 * the ring and lays a surface over it that passes gestures to the editor; SlotIndexAt then works
 * from the measured centre, mean radius and angles alone. HighlightSlot keeps at most one slot
 * painted and remembers the border colour it covered. Until Prepare has run there are no angles,
 * so no pixel finds a slot.
 */
#include "features/wardrobe/carousel/emote_wheel_preview.h"

#include <numbers>

#include "engine/ui/canvas.h"
#include "features/parts.h"

namespace features {
namespace {

float DegreesOf(Vec2 way) { return std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>; }

}  // namespace

void EmoteWheelPreview::Prepare(match::EmoteWheelGestures& editor) {
  // Measure adds to the centre, the radius and the angles, so a second run would spoil them.
  if (_surface) return;
  Measure();
  engine::SetPointerTargets(*this, false);
  Object& surface = object().AddChild("EmoteWheelSurface");
  surface.MoveFirst();
  // With a mean radius of 100 the side is 290, so it reaches 145 from the middle: the same 1.45
  // that bounds SlotIndexAt.
  SetSize(surface, Vec2{1, 1} * std::max(50.0f, 2.9f * _meanRadius));
  surface.transform().SetLocalPosition(_center);
  surface.Add<Picture>().color.a = 0;
  _surface = surface.Add<match::EmoteWheelSurface>();
  _surface->Init(editor);
}

// Without a turn through the screen: a card at the back of the carousel has no size there.
void EmoteWheelPreview::Measure() {
  std::size_t count = std::min({moveableParts.size(), borders.size(), emoteImages.size()});
  std::vector<Vec2> places(count);
  for (std::size_t i = 0; i < count; ++i) {
    // Each image must sit below this object, since the climb ends only there.
    for (Object* at = &emoteImages[i]->object(); at != &object(); at = at->Parent())
      places[i] += at->transform().LocalPosition().Flat();
    _center += places[i] / static_cast<float>(count);
  }
  // A second pass, because angles and distances need the finished centre.
  for (Vec2 place : places) {
    _angles.push_back(DegreesOf(place - _center));
    _meanRadius += (place - _center).Length() / static_cast<float>(count);
  }
}

void EmoteWheelPreview::Show(const std::vector<Ref<Sprite>>& icons) {
  for (std::size_t i = 0; i < emoteImages.size(); ++i)
    ShowSprite(emoteImages[i], i < icons.size() ? icons[i] : nullptr);
}

int EmoteWheelPreview::SlotIndexAt(Vec2 pixel) const {
  std::optional<Vec2> local = engine::ScreenToLocal(object(), pixel);
  if (!local || _angles.empty()) return -1;
  Vec2 way = *local - _center;
  if (_meanRadius > 0 && (way.Length() < 0.22f * _meanRadius || way.Length() > 1.45f * _meanRadius)) return -1;
  // The remainder folds the difference into -180 to 180: for 179 and -179 degrees, 358 becomes -2,
  // so they are 2 apart.
  auto away = [pointed = DegreesOf(way)](float angle) { return std::abs(std::remainder(pointed - angle, 360.0f)); };
  return static_cast<int>(std::ranges::min_element(_angles, {}, away) - _angles.begin());
}

void EmoteWheelPreview::HighlightSlot(int slot) {
  if (slot == _highlighted) return;
  // Paints whichever slot _highlighted names at the time of the call, so the old slot is restored
  // before the index changes and the new one painted after.
  auto paint = [this](Color part, float scale, Color border) {
    SetColor(moveableParts[_highlighted], part);
    SetScale(moveableParts[_highlighted], scale);
    SetColor(borders[_highlighted], border);
  };
  if (_highlighted >= 0) paint({}, 1, _restingBorder);
  _highlighted = slot;
  if (slot < 0) return;
  _restingBorder = borders[slot]->color;
  paint(MoveHighlight, HighlightScale, BorderHighlight);
}

}  // namespace features
