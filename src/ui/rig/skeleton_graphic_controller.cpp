/*
 * Drives the skeleton graphic on the same object by name or in a timed cycle, advances one ahead
 * of its first showing, and changes the speed of several along a curve. The controller looks up
 * graphic, state and pose anew for each call, so a missing one mostly turns the call into nothing.
 * The timed cycle and the manual steps share one index.
 */
#include "ui/rig/skeleton_graphic_controller.h"

#include "base/log.h"
#include "base/text.h"
#include "engine/objects/object.h"
#include "engine/objects/world.h"
#include "engine/skeleton/skeleton_graphic.h"

namespace ui {

engine::AnimationState* SkeletonGraphicController::AnimationState() const {
  engine::SkeletonGraphic* graphic = SkeletonGraphic();
  return graphic ? graphic->State() : nullptr;
}

void SkeletonGraphicController::Enabled() {
  if (engine::AnimationState* state = AnimationState())
    WhileEnabled(state->completed, [this](engine::TrackEntry&) { onAnimationComplete.Call(object()); });
  // The cycle goes first: with animations to cycle through, the starting animation is ignored.
  if (autoCycleAnimations && AnimationCount() > 0) StartCycle();
  else if (playOnEnable && !startingAnimation.empty()) PlayAnimation(startingAnimation, loop);
}

engine::Ref<engine::TrackEntry> SkeletonGraphicController::PlayAnimation(std::string_view name, bool shouldLoop) {
  engine::AnimationState* state = AnimationState();
  if (!state || name.empty()) {
    base::LogWarning(base::Format("[SkeletonGraphicController] Cannot play animation: {0}", name));
    return nullptr;
  }
  // An unknown name yields null and an error in the log, whereas AddAnimation logs nothing itself.
  engine::TrackEntry* entry = state->Set(name, shouldLoop);
  if (!entry) base::LogError(base::Format("[SkeletonGraphicController] Animation not found: {0}", name));
  return entry;
}

engine::Ref<engine::TrackEntry> SkeletonGraphicController::AddAnimation(std::string_view name, bool shouldLoop,
                                                                        float delay) {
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
  // Without this, slots could keep what was set under the former skin.
  pose->SlotsToSetupPose();
}

// Pause and Resume come here with 0 and 1, so Resume does not bring back another scale set
// earlier. This is the state's scale, not the graphic's timeScale that AnimatorSpeedCurve sets.
void SkeletonGraphicController::SetTimeScale(float timeScale) {
  if (engine::AnimationState* state = AnimationState()) state->timeScale = timeScale;
}

int SkeletonGraphicController::AnimationCount() const {
  engine::Skeleton* pose = SkeletonGraphic() ? SkeletonGraphic()->Pose() : nullptr;
  return pose ? static_cast<int>(pose->Data().animations.size()) : 0;
}

void SkeletonGraphicController::StartCycle() {
  if (AnimationCount() == 0)
    return base::LogWarning(base::Format("[{0}] No animations found to cycle", object().Name()));
  _index = 0;
  // The handle lets StopCycle end the sequence, which also happens on disabling.
  _cycle.Restart(*this, Cycle());
}

engine::Sequence SkeletonGraphicController::Cycle() {
  // Ends by itself once there are no animations. A manual step does not restart the wait, so its
  // animation may show for less than an interval.
  while (int count = AnimationCount()) {
    PlayCurrent("Playing");
    co_await engine::Seconds(cycleInterval);
    _index = (_index + 1) % count;
  }
}

void SkeletonGraphicController::Step(int way, std::string_view what) {
  int count = AnimationCount();
  if (count == 0) return;
  // The count is added because % keeps a negative sign in C++: from index 0 of 4, one step back
  // gives (0 - 1 + 4) % 4 = 3.
  _index = (_index + way + count) % count;
  PlayCurrent(what);
}

// Reads graphic and pose unchecked, so callers must first have seen an AnimationCount above 0. The
// log counts from 1.
void SkeletonGraphicController::PlayCurrent(std::string_view what) {
  const engine::Animation& animation = SkeletonGraphic()->Pose()->Data().animations[static_cast<std::size_t>(_index)];
  base::LogInfo(base::Format("[{0}] {1} animation {2}/{3}: '{4}'", object().Name(), what, _index + 1, AnimationCount(),
                             animation.name));
  AnimationState()->Set(animation, loop);
}

void SkeletonGraphicWarmup::Late() {
  // Clears the request as it reads it, so one enabling warms up at most once.
  if (!std::exchange(_isPending, false)) return;
  _wasDone = true;
  Warmup();
}

void SkeletonGraphicWarmup::Warmup() {
  auto* graphic = object().Get<engine::SkeletonGraphic>();
  engine::AnimationState* state = graphic ? graphic->State() : nullptr;
  if (!state) return;
  // A named animation is set afresh. Otherwise what already plays is kept, and only an idle state
  // gets the graphic's own animation; if that fails there is nothing to advance.
  if (!animation.empty()) state->Set(animation, loop);
  else if (!state->Current() && (graphic->animation.empty() || !state->Set(graphic->animation, loop))) return;

  constexpr int mostSteps = 100'000;
  // The lower bound ensures that the remaining time shrinks. With steps of 0.4 and 1 second to go,
  // the state advances by 0.4, 0.4 and 0.2.
  float step = std::max(simulationStep, 0.001f), left = warmupSeconds;
  for (int i = 0; i < mostSteps && left > 0; ++i, left -= step) state->Advance(std::min(step, left));
  graphic->CurrentMesh();
}

// At least 1, so it can serve as a divisor: a last key at 0.5 gives 1, one at 3 gives 3.
float AnimatorSpeedCurve::EstimateLifetime() const {
  return speedCurve.keys.empty() ? 1 : std::max(1.0f, speedCurve.keys.back().time);
}

void AnimatorSpeedCurve::Created() {
  if (animators.empty())
    for (auto* skeleton : object().AllInChildren<engine::SkeletonGraphic>()) animators.push_back(skeleton);
}

void AnimatorSpeedCurve::Frame() {
  _elapsed += world().clock().delta;
  // With a duration of 4, one elapsed second reads the curve at 0.25.
  float speed = speedCurve.At(base::Clamp01(_elapsed / _duration));
  for (const auto& skeleton : animators)
    if (skeleton) skeleton->timeScale = speed;
}

}  // namespace ui
