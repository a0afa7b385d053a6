/*
 * Runs a list of tutorial steps over a match, one at a time. TryBeginTutorial and
 * OnTDIntroComplete decide whether the filters fit the match; BeginTutorial then captures the
 * screen, and AdvanceStep walks the list until EndTutorial undoes it. _currentStep is null while
 * no tutorial runs, and many methods use it as that test. Two coroutines do the waiting: _showing
 * brings a step up after its delay, _advancing leaves it after a hold or a set time.
 */
#include "features/tutorials/steps/tutorial_controller.h"

#include "base/text.h"
#include "features/tutorials/tutorial_skip_button.h"
#include "features/tutorials/tutorial_telemetry.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/progress/puzzle_progress.h"
#include "match/orchestration/puzzles/puzzle_flow.h"
#include "match/orchestration/tower_defence/tower_defence_flow.h"

namespace features {

using match::GameManager;

static bool Passes(std::string_view filter, std::string_view id) {
  return filter.empty() || base::EqualAnyCase(filter, id);
}

static std::string TelemetryName(std::string_view filter, std::string_view id) {
  // The filter's own spelling goes before the id, so one controller reports the same name however
  // the id is written.
  return std::string(!filter.empty() ? filter : !id.empty() ? id : "unknown");
}

static std::string_view CurrentPuzzleId() {
  const content::PuzzleSO* puzzle = GameManager::Instance().puzzles().CurrentPuzzle();
  return puzzle ? puzzle->puzzleId.Text() : "";
}

static void LeaveForMenu() { GameManager::Instance().ReturnToMainMenu(); }

void TutorialController::Created() {
  overlay = overlay ? TutorialOverlay::Resolve(overlay) : TutorialOverlay::InScene();
  _registry.Build(uiTargets);
}

void TutorialController::Enabled() { Listen(); }

void TutorialController::Late() {
  if (!_currentStep) return;
  _registry.KeepHidden();
  WatchClosing();
}

void TutorialController::Disabled() {
  if (_currentStep) TutorialTelemetry::Abandon(_telemetryId);
  // The overlay keeps the refresher after this, and the flag makes it do nothing.
  _spotlightActive = false;
  _showing.Stop();
}

// --- whether this match gets one ---

Sequence TutorialController::BeginNextFrame() {
  co_await engine::NextFrame();
  Listen();
  TryBeginTutorial();
}

void TutorialController::TryBeginTutorial() {
  if (_currentStep || !steps || !ShouldActivate()) return;
  BeginTutorial(steps->steps, "puzzle:" + TelemetryName(puzzleIdFilter, CurrentPuzzleId()));
}

bool TutorialController::ShouldActivate() const {
  // Controllers for tower defence never start here; they wait for OnTDIntroComplete.
  if (requireTDMode || (requirePuzzleMode && !GameManager::Instance().IsPuzzleMode())) return false;
  return Passes(puzzleIdFilter, CurrentPuzzleId());
}

void TutorialController::OnTDIntroComplete() {
  GameManager& game = GameManager::Instance();
  const content::TDLevelSO* level = game.towerDefense().CurrentTDLevel();
  if (_currentStep || !requireTDMode || !game.IsTowerDefenseMode() || !level) return;
  if (!level->introStep || !Passes(tdLevelIdFilter, level->levelId.Text())) return;
  // The list is a span over this single step, so the tutorial ends after it. Nothing is copied:
  // the step must stay in place while it runs.
  if (const TutorialStepSO* step = TutorialSteps::FindStep(level->introStep.Text()))
    BeginTutorial({step, 1}, "td:" + TelemetryName(tdLevelIdFilter, level->levelId.Text()) + ":intro");
}

void TutorialController::BeginTutorial(std::span<const TutorialStepSO> list, std::string telemetryId) {
  _telemetryId = std::move(telemetryId);
  _activeSteps = list;
  // AdvanceStep counts up first, so -1 makes it begin with step 0.
  _currentStepIndex = -1;
  // Controllers share the overlay: it asks the one that runs.
  if (overlay)
    overlay->SetAdditionalHolesRefresher([self = Ref(this)] {
      // The controller may be gone by the time the overlay asks. The flag is set only once a step
      // has been shown, and falls when the step goes, so _currentStep is there to be read.
      if (self && self->_spotlightActive) self->_spotlight.ApplyAdditionalTargets(*self->overlay, *self->_currentStep);
    });
  // Has to come before the first step hides anything, or hidden parts would be noted as inactive
  // and never come back.
  _registry.Capture(managedUIKeys);
  _stage.FindParts();
  SpawnSkipButton();
  AdvanceStep();
}

void TutorialController::SpawnSkipButton() {
  if (requireTDMode || _skipButton || !base::EqualAnyCase(puzzleIdFilter, "tuto-base")) return;
  _skipButton = TutorialSkipButton::Create([self = Ref(this)] {
    // Ends the tutorial before leaving, so that locks and hidden parts are restored while the
    // match is still there.
    if (self) self->EndTutorial(false);
    match::PuzzleProgress().MarkTutorialSkipped();
    LeaveForMenu();
  });
}

// --- from step to step ---

void TutorialController::RequestAdvance() {
  // Further events during a hold are dropped, so one step is not left twice.
  if (_advancing.IsRunning()) return;
  if (_currentStep->advanceHoldSeconds > 0) _advancing = Start(AdvanceAfter(_currentStep->advanceHoldSeconds));
  else AdvanceStep();
}

Sequence TutorialController::AdvanceAfter(float seconds) {
  co_await engine::RealSeconds(seconds);
  // Lets go of its own handle first: AdvanceStep stops _advancing, which would otherwise be the
  // very coroutine that is running here.
  _advancing = {};
  AdvanceStep();
}

void TutorialController::AdvanceStep() {
  _advancing.Stop();
  // Kept in a variable because EndTutorial clears _currentStep before it is asked for again.
  bool leaves = _currentStep && _currentStep->returnToMainMenuOnAdvance;
  // With 3 steps, leaving the last turns index 2 into 3, and the tutorial ends.
  if (leaves || ++_currentStepIndex >= std::ssize(_activeSteps)) {
    EndTutorial(true);
    if (leaves) LeaveForMenu();
    return;
  }
  _currentStep = &_activeSteps[_currentStepIndex];
  if (_currentStepIndex == 0) TutorialTelemetry::Begin(_telemetryId, _activeSteps, 0);
  else TutorialTelemetry::EnterStep(_telemetryId, *_currentStep, _currentStepIndex);
  ApplyStep(*_currentStep);
}

void TutorialController::ApplyStep(const TutorialStepSO& step) {
  _spotlightActive = false;
  // Noted before this step hides anything.
  _uiClosedWatchActive = IsActive(_registry.ResolveKeyObject(step.advanceUIKey));
  _showing.Stop();
  _stage.Apply(step, spawnPawnFadeDuration);
  // A silent step still applies its locks and pawns, but leaves the hidden parts as the step
  // before had them.
  if (!step.silentStep) {
    _registry.Hide(step.hideUIKeys);
    _showing = Start(ShowStep());
  } else if (overlay) {
    overlay->Hide();
  }
  // Counted from the start of the step, so the show delay is added: 0.5 to show and 2 to advance
  // make 2.5 seconds.
  if (step.advanceCondition == TutorialAdvance::Delay)
    _advancing = Start(AdvanceAfter(EffectiveShowDelay() + std::max(step.advanceDelaySeconds, 0.0f)));
}

float TutorialController::EffectiveShowDelay() const {
  // The pause between steps does not count for the first one: showDelay 0.5 and interStepDelay 0.3
  // give 0.5 there and 0.8 later.
  return std::max(_currentStep->showDelay + (_currentStepIndex > 0 ? std::max(interStepDelay, 0.0f) : 0), 0.0f);
}

Sequence TutorialController::ShowStep() {
  if (float delay = EffectiveShowDelay(); delay > 0) {
    if (overlay) overlay->ShowTransparentBlocker();
    _stage.BlockInput(true);
    co_await engine::RealSeconds(delay);
    // Gives back the step's own value. If the step changes during the wait, this is not reached,
    // and the next step's locks replace the block.
    _stage.BlockInput(_currentStep->blockBoardInteraction);
  }
  if (!overlay) co_return;
  _spotlight.Show(*overlay, *_currentStep);
  // Set only after Show, so the refresher does not add holes during the delay.
  _spotlightActive = !_currentStep->hideSpotlight;
}

// --- the end ---

void TutorialController::OnPuzzleComplete(bool success) {
  if (!_currentStep) return;
  // A win that the step waited for goes on to the next step; any other result ends the tutorial.
  if (success && _currentStep->advanceCondition == TutorialAdvance::EnemyKingKilled) RequestAdvance();
  else EndTutorial(success);
}

void TutorialController::EndTutorial(bool completed) {
  // Can be called with no tutorial running: nothing is reported then, but the cleaning up below
  // still happens.
  if (_currentStep) completed ? TutorialTelemetry::Complete(_telemetryId) : TutorialTelemetry::Abandon(_telemetryId);
  _currentStep = nullptr;
  _spotlightActive = false;
  if (_skipButton) _skipButton->Remove();
  _advancing.Stop();
  _showing.Stop();
  if (overlay) overlay->Hide();
  _stage.End();
  _registry.RestoreAll();
}

}  // namespace features
