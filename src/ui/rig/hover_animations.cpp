/*
 * Switches a skeleton between a looping idle animation and its hover twin. Attach looks up the
 * twin and stores both names, SetHover merely sets a flag, and Frame turns the flag into an
 * animation change.
 */
#include "ui/rig/hover_animations.h"

#include "content/cosmetics/boats.h"

namespace ui {

void SkeletonHover::Attach(engine::Ref<engine::SkeletonGraphic> skeleton, std::string_view idleAnimation) {
  if (!skeleton || idleAnimation.empty()) return;
  std::string hover = idleAnimation == "idle" ? "idle_hover" : content::BoatSO::IdleVariant(idleAnimation, "hover");
  engine::Skeleton* pose = skeleton->Pose();
  // The twin must exist in the skeleton before anything is stored. If it does not, a component
  // from an earlier call gets an empty hover name, which makes Frame return early.
  if (!hover.empty() && pose && pose->Data().FindAnimation(hover)) {
    auto& self = skeleton->object().GetOrAdd<SkeletonHover>();
    self._idle = idleAnimation;
    self._hover = hover;
    self._isHovering = false;
  } else if (auto* self = skeleton->object().Get<SkeletonHover>()) {
    self->_hover.clear();
  }
}

void SkeletonHover::SetHover(engine::Part root, bool on) {
  if (auto* self = root ? root->InChildren<SkeletonHover>() : nullptr) self->_isHovering = on;
}

void SkeletonHover::Frame() {
  constexpr float mix = 0.2f;
  auto* skeleton = object().Get<engine::SkeletonGraphic>();
  if (_hover.empty() || !skeleton) return;
  const std::string &wanted = _isHovering ? _hover : _idle, &other = _isHovering ? _idle : _hover;
  // Play is called just when the opposite twin is current, so the wanted loop is not restarted in
  // each frame.
  if (skeleton->Animation() == other) Play(skeleton, wanted, true, mix);
}

}  // namespace ui
