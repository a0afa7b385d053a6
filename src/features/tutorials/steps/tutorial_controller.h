#pragma once
// Plays authored steps over the match of the scene "Game": its own list over a puzzle, or the intro step of a level of
// tower defence. A step listens for its condition from its first moment on, even while its hint is not shown yet.

#include "features/tutorials/steps/step_registry.h"
#include "features/tutorials/steps/step_stage.h"

namespace features {

class TutorialSkipButton;

struct DebugPawnEntry {
  std::string pawnRef;
  Ref<Object> transform;
  float worldRadius = 1;
  FIELDS(DebugPawnEntry, pawnRef, (transform, MayMiss), worldRadius)
};

class TutorialController : public Component {
 public:
  static constexpr int stepOrder = 700;  // behind the panels that it hides, before the overlay

  std::string puzzleIdFilter = "tuto-base";  // empty: every puzzle
  bool requirePuzzleMode = true;
  bool requireTDMode = false;
  std::string tdLevelIdFilter;               // empty: every level
  Ref<TutorialSteps> steps;
  float interStepDelay = 0.5f;               // real seconds before each hint but the first
  Ref<TutorialOverlay> overlay;              // none: that of the scene
  float spawnPawnFadeDuration = 0.4f;
  std::string pastilleHoverUIKey = "pastille-blue";
  std::vector<UITargetEntry> uiTargets;
  std::vector<std::string> managedUIKeys;    // hidden ones come back as they were; others come back shown
  std::vector<DebugPawnEntry> debugPawnRefs;  // for authors: the game does not read them
  FIELDS(TutorialController, puzzleIdFilter, requirePuzzleMode, requireTDMode, tdLevelIdFilter, (steps, MayMiss),
         interStepDelay, (overlay, MayMiss), spawnPawnFadeDuration, pastilleHoverUIKey, uiTargets, managedUIKeys,
         (debugPawnRefs, MayMiss))

  bool IsRunningTutorial() const { return _currentStep; }
  const TutorialStepSO* CurrentStep() const { return _currentStep; }

  void Created() override;
  void Enabled() override;
  void Started() override { Start(BeginNextFrame()); }
  void Late() override;
  void Disabled() override;

 private:
  // tutorial_controller.cpp
  Sequence BeginNextFrame();
  void TryBeginTutorial();
  bool ShouldActivate() const;
  void OnTDIntroComplete();
  void BeginTutorial(std::span<const TutorialStepSO> list, std::string telemetryId);
  void SpawnSkipButton();
  void RequestAdvance();
  Sequence AdvanceAfter(float seconds);
  void AdvanceStep();
  void ApplyStep(const TutorialStepSO& step);
  float EffectiveShowDelay() const;
  Sequence ShowStep();
  void OnPuzzleComplete(bool success);
  void EndTutorial(bool completed);

  // tutorial_triggers.cpp
  void Listen();
  void ListenToMatch();
  void ListenToInput();
  void ListenToScreen();
  template <class Test, class... Facts>
  void AdvanceIf(Test test, const Facts&... facts);
  void WatchClosing();

  StepRegistry _registry;
  StepStage _stage{*this};
  StepSpotlight _spotlight{_registry, _stage};

  std::span<const TutorialStepSO> _activeSteps;
  const TutorialStepSO* _currentStep = nullptr;
  int _currentStepIndex = -1;
  std::string _telemetryId;
  Ref<TutorialSkipButton> _skipButton;
  engine::SequenceHandle _showing, _advancing;
  bool _spotlightActive = false, _uiClosedWatchActive = false;
};

}  // namespace features
