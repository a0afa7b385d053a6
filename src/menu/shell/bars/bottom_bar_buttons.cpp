/*
 * Moves the buttons of the bottom bar in two ways. The first kind works frame by frame: springs
 * carry the icon's lift and scale, while glow, label, gem and line ease towards what hover, press
 * and the open page ask for. The sliding kind runs one tween over a single value from 0 to 1,
 * which sets the label's opacity and the button's height together. Both return to rest when
 * disabled.
 */
#include "menu/shell/bars/bottom_bar_buttons.h"

#include "menu/shell/approach.h"

namespace menu {

void BottomBarButtonFx::Created() {
  if (icon) _iconRest = icon->transform().AnchoredPosition();
  if (line) SetSize(line, {0, line->transform().Size().y});
  SetAlpha(glow, 0);
  SetScale(gem, 0);
}

void BottomBarButtonFx::Frame() {
  Pull(_lift, _press ? liftY * 0.35f : _hover ? liftY : 0);
  Pull(_scale, _press ? pressScale : _hover ? hoverScale : 1);
  PlaceIcon();
  Light();
}

void BottomBarButtonFx::Pull(Spring& spring, float target) const {
  // In one step of a slow frame so stiff a spring would swing ever wider.
  constexpr float longestStep = 0.02f;
  // CalmDelta gives 0.05 at most, which is split into steps of 0.02, 0.02 and 0.01.
  for (float left = CalmDelta(); left > 0; left -= longestStep) {
    float step = std::min(left, longestStep);
    spring.velocity += step * (stiffness * (target - spring.value) - damping * spring.velocity);
    spring.value += step * spring.velocity;
  }
  if (std::abs(target - spring.value) + std::abs(spring.velocity) < 0.001f) spring = {target};
}

void BottomBarButtonFx::PlaceIcon() {
  SetPosition(icon, _iconRest + Vec2{0, _lift.value});
  SetScale(icon, _scale.value);
}

void BottomBarButtonFx::Light() {
  // At 60 frames a second, a speed of 16 covers about 23% of the remaining way in each frame.
  const Approach move(16, CalmDelta());
  bool isPointedAt = _hover || _press;
  if (glow) {
    glow->color.a = move(glow->color.a, _press ? 1 : _hover ? 0.85f : PageOpen ? 0.35f : 0);
    SetScale(glow, move(glow->transform().LocalScale().x, _press ? 1.2f : 1));
  }
  if (label) label->alpha = move(label->alpha, isPointedAt || PageOpen ? 1 : restLabelAlpha);
  if (gem) SetScale(gem, move(gem->transform().LocalScale().x, PageOpen ? 1 : 0));
  if (!line) return;
  Vec2 size = line->transform().Size();
  SetSize(line, {move(size.x, isPointedAt ? lineWidth : PageOpen ? activeLineWidth : 0), size.y});
}

void BottomBarButtonFx::Disabled() {
  _hover = _press = false;
  _lift = {0};
  _scale = {1};
  PlaceIcon();
}

// --- the sliding one ---

void BottomBarButtonHover::Created() {
  if (!slideTarget) slideTarget = object();
  if (Object* child = labelGroup ? nullptr : object().Find("LabelBouton")) labelGroup = GroupOf(*child);
  if (labelGroup)
    for (Graphic* graphic : labelGroup->object().AllInChildren<Graphic>(engine::Inactive::Include))
      graphic->color.a = 1;
  _restY = slideTarget->transform().AnchoredPosition().y;
  Apply(0);
}

void BottomBarButtonHover::AnimateTo(float target) {
  if (!IsOn()) return Apply(target);
  // Starts from what is shown now, so a turn halfway doesn't jump: at 0.4 with target 0, it runs
  // from 0.4 down.
  auto place = [this, from = _shown, target](float t) { Apply(base::Lerp(from, target, t)); };
  _anim.Restart(*this, ui::RealTween(duration, place));
}

void BottomBarButtonHover::Apply(float shown) {
  _shown = shown;
  SetAlpha(labelGroup, shown);
  if (slideTarget)
    SetPosition(slideTarget, {slideTarget->transform().AnchoredPosition().x, _restY + hoverOffsetY * shown});
}

void BottomBarButtonHover::Disabled() {
  _anim.Stop();
  Apply(0);
}

}  // namespace menu
