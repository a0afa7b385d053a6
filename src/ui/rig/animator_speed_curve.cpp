/*
 * Gives a group of skeletons one time scale in each frame, read from a curve by the share of the
 * duration that has passed. The duration is settled at the start, before Frame divides by it.
 */
#include "ui/rig/animator_speed_curve.h"

#include "engine/objects/world.h"

namespace ui {

float AnimatorSpeedCurve::EstimateLifetime() const {
  return speedCurve.keys.empty() ? 1 : std::max(1.0f, speedCurve.keys.back().time);
}

void AnimatorSpeedCurve::Created() {
  if (animators.empty())
    for (auto* skeleton : object().AllInChildren<engine::SkeletonGraphic>()) animators.push_back(skeleton);
}

void AnimatorSpeedCurve::Frame() {
  _elapsed += world().clock().delta;
  // Past the end the share stays at 1, so the last speed holds.
  float speed = speedCurve.At(base::Clamp01(_elapsed / _duration));
  for (const auto& skeleton : animators)
    if (skeleton) skeleton->timeScale = speed;
}

}  // namespace ui
