#pragma once
// Plays the skeleton beside it: one animation, or all of them in turn.

#include "base/maths.h"
#include "engine/objects/action.h"
#include "engine/objects/component.h"
#include "engine/skeleton/skeleton_graphic.h"

namespace ui {

class SkeletonGraphicController : public engine::Component {
 public:
  std::string startingAnimation;
  bool loop = true, playOnEnable = true;
  bool autoCycleAnimations = false;
  float cycleInterval = 10;              // seconds of game time
  engine::Action onAnimationComplete;
  FIELDS(SkeletonGraphicController, startingAnimation, loop, playOnEnable, autoCycleAnimations, cycleInterval,
         onAnimationComplete)

  // None for a name that the skeleton lacks.
  engine::Ref<engine::TrackEntry> PlayAnimation(std::string_view name, bool shouldLoop = true);
  engine::Ref<engine::TrackEntry> AddAnimation(std::string_view name, bool shouldLoop = true, float delay = 0);
  void SetEmptyAnimation(float mixDuration = 0.2f);
  std::string_view GetCurrentAnimation() const;
  void SetSkin(std::string_view skinName);
  void SetTimeScale(float timeScale);
  void Pause() { SetTimeScale(0); }
  void Resume() { SetTimeScale(1); }

  void StartCycle();
  void StopCycle() { _cycle.Stop(); }
  void NextAnimation() { Step(1, "Next"); }
  void PreviousAnimation() { Step(-1, "Previous"); }
  void SetCycleInterval(float interval) { cycleInterval = std::max(interval, 0.1f); }
  int CurrentAnimationIndex() const { return _index; }
  OPERATIONS(SkeletonGraphicController, Pause, Resume, StartCycle, StopCycle, NextAnimation, PreviousAnimation)

  engine::SkeletonGraphic* SkeletonGraphic() const { return object().Get<engine::SkeletonGraphic>(); }
  engine::AnimationState* AnimationState() const;

  void Enabled() override;
  void Disabled() override { StopCycle(); }

 private:
  int AnimationCount() const;
  void Step(int way, std::string_view what);
  void PlayCurrent(std::string_view what);
  engine::Sequence Cycle();

  int _index = 0;
  engine::SequenceHandle _cycle;
};

// Lets the skeleton beside it play for a while unseen, so that it never shows its first pose.
class SkeletonGraphicWarmup : public engine::Component {
 public:
  std::string animation;  // none: what plays, or what the skeleton begins with
  bool loop = true;
  float warmupSeconds = 1, simulationStep = 1.0f / 60;
  bool warmupOnEachEnable = true;
  FIELDS(SkeletonGraphicWarmup, animation, loop, warmupSeconds, simulationStep, warmupOnEachEnable)

  void Warmup();

  void Enabled() override { _isPending = warmupOnEachEnable || !_wasDone; }
  void Late() override;

 private:
  bool _isPending = false, _wasDone = false;
};

// Lets skeletons play slower or faster over time.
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
