#include "ui/rig/skeleton_graphic_controller.h"

#include "base/log.h"
#include "base/text.h"

namespace ui {

engine::AnimationState* SkeletonGraphicController::AnimationState() const {
  engine::SkeletonGraphic* graphic = SkeletonGraphic();
  return graphic ? graphic->State() : nullptr;
}

void SkeletonGraphicController::Enabled() {
  if (engine::AnimationState* state = AnimationState())
    WhileEnabled(state->completed, [this](engine::TrackEntry&) { onAnimationComplete.Call(object()); });
  if (autoCycleAnimations && AnimationCount() > 0) StartCycle();
  else if (playOnEnable && !startingAnimation.empty()) PlayAnimation(startingAnimation, loop);
}

engine::Ref<engine::TrackEntry> SkeletonGraphicController::PlayAnimation(std::string_view name, bool shouldLoop) {
  engine::AnimationState* state = AnimationState();
  if (!state || name.empty()) {
    base::LogWarning(base::Format("[SkeletonGraphicController] Cannot play animation: {0}", name));
    return nullptr;
  }
  engine::TrackEntry* entry = state->Set(name, shouldLoop);
  if (!entry) base::LogError(base::Format("[SkeletonGraphicController] Animation not found: {0}", name));
  return entry;
}

engine::Ref<engine::TrackEntry> SkeletonGraphicController::AddAnimation(std::string_view name, bool shouldLoop, float delay) {
  engine::AnimationState* state = AnimationState();
  return state && !name.empty() ? state->Queue(name, shouldLoop, delay) : nullptr;
}

void SkeletonGraphicController::SetEmptyAnimation(float mixDuration) {
  if (engine::AnimationState* state = AnimationState()) state->SetEmpty(mixDuration);
}

std::string_view SkeletonGraphicController::GetCurrentAnimation() const {
  return SkeletonGraphic() ? SkeletonGraphic()->Animation() : std::string_view();
}

void SkeletonGraphicController::SetSkin(std::string_view skinName) {
  engine::Skeleton* pose = SkeletonGraphic() ? SkeletonGraphic()->Pose() : nullptr;
  if (!pose || skinName.empty()) return;
  pose->SetSkin(skinName);
  pose->SlotsToSetupPose();
}

void SkeletonGraphicController::SetTimeScale(float timeScale) {
  if (engine::AnimationState* state = AnimationState()) state->timeScale = timeScale;
}

int SkeletonGraphicController::AnimationCount() const {
  engine::Skeleton* pose = SkeletonGraphic() ? SkeletonGraphic()->Pose() : nullptr;
  return pose ? static_cast<int>(pose->Data().animations.size()) : 0;
}

void SkeletonGraphicController::StartCycle() {
  if (AnimationCount() == 0) return base::LogWarning(base::Format("[{0}] No animations found to cycle", object().Name()));
  _index = 0;
  _cycle.Restart(*this, Cycle());
}

engine::Sequence SkeletonGraphicController::Cycle() {
  while (int count = AnimationCount()) {
    PlayCurrent("Playing");
    co_await engine::Seconds(cycleInterval);
    _index = (_index + 1) % count;
  }
}

void SkeletonGraphicController::Step(int way, std::string_view what) {
  int count = AnimationCount();
  if (count == 0) return;
  _index = (_index + way + count) % count;
  PlayCurrent(what);
}

void SkeletonGraphicController::PlayCurrent(std::string_view what) {
  const engine::Animation& animation = SkeletonGraphic()->Pose()->Data().animations[static_cast<std::size_t>(_index)];
  base::LogInfo(base::Format("[{0}] {1} animation {2}/{3}: '{4}'", object().Name(), what, _index + 1, AnimationCount(), animation.name));
  AnimationState()->Set(animation, loop);
}

}  // namespace ui
