/*
 * Attaches a plus to a target and moves it every frame. Both ways of attaching look for a child of
 * the same name first, so a target gets no second plus. The component remembers a resting scale
 * and position, and Frame sets both anew from these, so the motion never adds up. Whoever moves or
 * scales the plus from outside must call Rest afterwards, or the next frame undoes it.
 */
#include "features/tutorials/click_hint.h"

#include <numbers>

#include "base/maths.h"
#include "base/random.h"
#include "engine/graphics/sprite_renderer.h"

namespace features {

constexpr Color hintTint = Color{}.WithAlpha(ClickHint::Opacity);

Ref<Sprite> ClickHint::PlusSprite() { return engine::Load<Sprite>(SpritePath); }

ClickHint* ClickHint::AttachUI(Part target, float size, Vec2 anchor, Vec2 offset) {
  if (!target || !PlusSprite()) return nullptr;
  if (Object* known = target->Find(ObjectName)) return known->Get<ClickHint>();
  Object& plus = target->AddChild(ObjectName);
  auto& picture = plus.Add<Picture>();
  picture.sprite = PlusSprite();
  picture.color = hintTint;
  // Lets a click on the plus reach what lies beneath it.
  picture.isPointerTarget = false;
  plus.transform().SetAnchors(anchor, anchor);
  SetPosition(plus, offset);
  SetSize(plus, {size, size});
  // Added last, so that Created takes the finished placement as the resting pose.
  return &plus.Add<ClickHint>();
}

ClickHint* ClickHint::AttachWorld(Part target, base::Vec3 worldPosition, float worldSize, base::Name sortingLayer,
                                  int sortingOrder) {
  constexpr float tiny = 0.0001f;
  if (!target || !PlusSprite()) return nullptr;
  Object* plus = target->Find(ObjectName);
  if (!plus) {
    plus = &target->AddChild(ObjectName);
    auto& made = plus->Add<engine::SpriteRenderer>();
    made.sprite = PlusSprite();
    made.color = hintTint;
  }
  if (auto* renderer = plus->Get<engine::SpriteRenderer>()) {
    renderer->sortingLayer = sortingLayer;
    renderer->sortingOrder = sortingOrder;
  }
  // Makes the plus worldSize wide whatever the target's scale: for a size of 2 and a sprite 4 wide
  // the scale is 0.5, and under a parent scaled by 2 it becomes 0.25. The tiny bound prevents a
  // division by zero.
  float scale = worldSize / std::max(PlusSprite()->WorldSize().x, tiny);
  base::Vec3 parent = target->transform().Scale();
  plus->transform().SetPosition(worldPosition);
  plus->transform().SetLocalScale(
      {scale / std::max(std::abs(parent.x), tiny), scale / std::max(std::abs(parent.y), tiny), 1});
  auto& hint = plus->GetOrAdd<ClickHint>();
  // A plus that was there already still has its old resting pose, which Frame would go back to.
  hint.Rest();
  return &hint;
}

void ClickHint::Created() {
  Rest();
  _clock = base::SharedRandom().Real() * hopInterval;  // so that several don't hop together
}

void ClickHint::Rest() {
  _baseScale = transform().LocalScale();
  _basePos = transform().IsRectangle() ? transform().AnchoredPosition() : transform().LocalPosition();
}

float ClickHint::Height() const {
  if (transform().IsRectangle()) return transform().Size().y;
  auto* renderer = object().Get<engine::SpriteRenderer>();
  return _baseScale.y * (renderer && renderer->sprite ? renderer->sprite->WorldSize().y : 1);
}

void ClickHint::Frame() {
  _clock += static_cast<float>(engine::Time().realDelta);
  float pulse = std::sin(2.6f * _clock);
  // A hop takes half a second, or the whole interval if that is shorter. With 2.4 seconds between
  // hops, it peaks at 0.25 and is over at 0.5, and t then stays above 1 until the next.
  float t = base::Repeat(_clock, hopInterval) / std::min(hopInterval, 0.5f);
  float hop = t < 1 ? std::sin(std::numbers::pi_v<float> * t) : 0;
  transform().SetLocalScale(_baseScale * (1 + 0.06f * pulse + 0.12f * hop));
  base::Vec3 place = _basePos + base::Vec3{0, 0.18f * hop * Height()};
  if (transform().IsRectangle()) transform().SetAnchoredPosition(place.Flat());
  else transform().SetLocalPosition(place);
}

}  // namespace features
