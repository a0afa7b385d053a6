#pragma once
// Plays the skeleton beside it: one animation, or all of them in turn.

#include "engine/objects/action.h"
#include "engine/skeleton/skeleton_graphic.h"

namespace ui {

class SkeletonGraphicController : public engine::Component {
 public:
  std::string startingAnimation;
  bool loop = true, playOnEnable = true;
  bool autoCycleAnimations = false;
  float cycleInterval = 10;              // seconds of game time
  engine::Action onAnimationComplete;
  FIELDS(SkeletonGraphicController, startingAnimation, loop, playOnEnable, autoCycleAnimations, cycleInterval, onAnimationComplete)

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

}  // namespace ui
