#pragma once
// Shows a new player around the menu. The first phase leads into the first puzzle; once that is done, the second one
// goes from building to building, and its end brings the starter gold. A scene runs at most one of them.

#include "features/tutorials/onboarding/tour_buildings.h"
#include "features/tutorials/onboarding/tour_windows.h"
#include "features/tutorials/spotlight/tutorial_overlay.h"

namespace features {

class TutorialSkipButton;

class MenuTutorialController : public Component {
 public:
  static constexpr std::string_view TemplatePath = "tutorials/onboarding";
  static constexpr int OverlaySortingOrder = 4700;
  static constexpr int stepOrder = 700;

  Ref<TutorialOverlay> overlay;
  Ref<TutorialSteps> phase1Steps, phase2Steps;
  bool phase1ClickRunsAction = false;  // a click on the building does what its choice would
  menu::MapAction phase1ClickAction = menu::MapAction::LoadPuzzleTutoGeneral;
  float interStepDelay = 0.4f;         // real seconds
  std::string generalTutorialPuzzleId = "tuto-base";
  bool debugForceRun = false;          // doesn't wait for the orchestrator
  bool debugForcePhase2 = false;       // for authors: the game does not read it
  std::vector<UITargetEntry> uiTargets;
  FIELDS(MenuTutorialController, overlay, phase1Steps, phase2Steps, phase1ClickRunsAction, phase1ClickAction,
         interStepDelay, generalTutorialPuzzleId, debugForceRun, debugForcePhase2, uiTargets)

  const TutorialStepSO* CurrentStep() const { return _current; }
  void BeginPhase(bool isSecond);

  void Created() override { _buildings.BuildRegistry(uiTargets); }
  void Enabled() override;
  void Started() override;
  void Late() override;
  void Disabled() override;

 private:
  std::optional<bool> HasSeenOnboarding() const;  // none: it isn't known yet
  Sequence EvaluateWhenReady();
  void TryEvaluate();
  std::string_view TelemetryId() const { return _isSecondPhase ? "menu_phase2" : "menu_phase1"; }

  void AdvanceStep();
  Sequence ApplyStep();
  Sequence Pause(float seconds);
  bool OpenWhatItShows(const TutorialStepSO& step);
  bool ShowTarget(const TutorialStepSO& step);
  void KeepInSight(Part panel);
  void RunUnreachableChoice(const TutorialStepSO& step, menu::MapAction action);
  bool HookClickAdvance(const std::string& key);
  void Finish();
  void Skip();
  void Close();
  void FinishOnboarding();
  void MarkSeen();

  void SetOverlayOnTop(bool on);
  void SetClickEater(bool on);

  TourBuildings _buildings;
  TourWindows _windows;
  Ref<Object> _clickEater;
  Ref<TutorialSkipButton> _skipButton;

  bool _evaluated = false, _isSecondPhase = false;
  std::span<const TutorialStepSO> _steps;
  int _index = -1;
  const TutorialStepSO* _current = nullptr;
  engine::SequenceHandle _showing;
};

}  // namespace features
