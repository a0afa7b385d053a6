#pragma once
// Lets skeletons play slower or faster over time.

#include "base/maths.h"
#include "engine/skeleton/skeleton_graphic.h"

namespace ui {

class AnimatorSpeedCurve : public engine::Component {
 public:
  std::vector<engine::Ref<engine::SkeletonGraphic>> animators;  // none: all on and below the object
  base::Curve speedCurve = base::Curve::Line(1, 1);             // from 0 to 1
  float duration = 0;                                           // seconds; 0: as long as the curve, at least one
  FIELDS(AnimatorSpeedCurve, animators, speedCurve, duration)

  float EstimateLifetime() const;

  void Created() override;
  void Started() override { _duration = duration > 0 ? duration : EstimateLifetime(); }
  void Frame() override;

 private:
  float _elapsed = 0, _duration = 1;
};

}  // namespace ui
