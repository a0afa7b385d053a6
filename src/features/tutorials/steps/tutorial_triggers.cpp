// What a tutorial listens to. Each subscription has a key, so listening again replaces it.

#include "engine/objects/world.h"
#include "features/tutorials/spotlight/spotlight_marks.h"
#include "features/tutorials/steps/step_conditions.h"
#include "features/tutorials/steps/tutorial_controller.h"
#include "match/hud/game_hud.h"
#include "match/hud/pawns/king_revive_panel.h"
#include "match/input/player_input_controller.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/puzzles/puzzle_flow.h"
#include "match/orchestration/tower_defence/tower_defence_flow.h"

namespace features {

using enum TutorialAdvance;
using match::GameManager;

// The test runs on a StepCondition made from the current step at the moment of the event, so
// subscriptions need no renewal when the step changes. Between tutorials there is no current step,
// and events do nothing.
template <class Test, class... Facts>
void TutorialController::AdvanceIf(Test test, const Facts&... facts) {
  if (_currentStep && std::invoke(test, StepCondition{*_currentStep}, facts...)) RequestAdvance();
}

// ListenToInput and ListenToScreen skip what is null in _stage, so FindParts has to run before
// them.
void TutorialController::Listen() {
  _stage.FindParts();
  ListenToMatch();
  ListenToInput();
  ListenToScreen();
}

void TutorialController::ListenToMatch() {
  GameManager& game = GameManager::Instance();
  auto submitted = [this](const core::GameState&) { AdvanceIf(&StepCondition::Is, TurnSubmitted); };
  auto resolved = [this, &game] {
    // Read before AdvanceIf, which may already change the current step. If the step waited for
    // TurnResolved, the dead king is not tested in the same event.
    bool waitsForThis = _currentStep && _currentStep->advanceCondition == TurnResolved;
    AdvanceIf(&StepCondition::IsMetByTurn, game.CurrentState());
    if (!waitsForThis) AdvanceIf(&StepCondition::IsMetByDeadKing, game.CurrentState(), game.LocalPlayerId());
  };
  // The end of a game closes the tutorial only in tower defence, and counts as completed whatever
  // the result. Puzzles end through OnPuzzleComplete.
  auto over = [this](base::Name) {
    if (_currentStep && requireTDMode) EndTutorial(true);
  };
  WhileEnabled(game.OnPreTurnResolution, submitted, "submitted");
  WhileEnabled(game.OnTurnResolved, resolved, "resolved");
  WhileEnabled(game.OnGameOverEvent, over, "over");
  WhileEnabled(game.puzzles().OnPuzzleStarted, &TutorialController::TryBeginTutorial, "started");
  WhileEnabled(game.puzzles().OnPuzzleComplete, &TutorialController::OnPuzzleComplete, "complete");
  WhileEnabled(game.towerDefense().OnTDLevelIntroComplete, &TutorialController::OnTDIntroComplete, "intro");
}

void TutorialController::ListenToInput() {
  // Makes one handler for each kind of pawn event. The inner lambda copies the kind, since it
  // outlives this call.
  auto onPawn = [this](TutorialAdvance happened) {
    return [=, this](const core::Pawn& pawn) { AdvanceIf(&StepCondition::IsMetByPawn, happened, pawn); };
  };
  // Inactive ones are included, as the panel may still be closed when listening begins.
  if (auto* revival = world().Find<match::KingRevivePanel>(engine::Inactive::Include))
    WhileEnabled(revival->OnRevivePawnSelected, onPawn(RevivePawnSelected), "revival");

  match::PlayerInputController* input = _stage.input.Get();
  // The revival subscription above stays, since it does not need the input.
  if (!input) return;
  // The event brings only the spell, so the pawn that would cast it is read from the input at that
  // moment.
  auto spellSelected = [this, input](const core::Spell& spell) {
    AdvanceIf(&StepCondition::IsMetBySpell, spell.Id, input->SelectedPawn());
  };
  auto planned = [this] { AdvanceIf(&StepCondition::IsMetByPlan, GameManager::Instance().PendingActions()); };
  WhileEnabled(input->OnPawnSelected, onPawn(PawnSelected), "selected");
  WhileEnabled(input->OnPawnHovered, onPawn(PawnHovered), "hovered");
  WhileEnabled(
      input->OnPawnDeselected, [this] { AdvanceIf(&StepCondition::Is, PawnDeselected); }, "deselected");
  WhileEnabled(input->OnSpellSelected, spellSelected, "spell");
  WhileEnabled(input->OnActionsChanged, planned, "planned");
}

void TutorialController::ListenToScreen() {
  // The continue button moves on only a Manual step, and does so through AdvanceStep directly, not
  // through RequestAdvance.
  auto goOn = [this] {
    if (_currentStep && _currentStep->advanceCondition == Manual) AdvanceStep();
  };
  // The hover counts as UIHovered under pastilleHoverUIKey, whichever pawn it is for. An empty
  // pawnId reports nothing.
  auto pastille = [this](base::Name pawnId) {
    if (pawnId && !pastilleHoverUIKey.empty()) AdvanceIf(&StepCondition::IsMetByKey, UIHovered, pastilleHoverUIKey);
  };
  if (overlay) WhileEnabled(overlay->OnContinueClicked, goOn, "continue");
  if (_stage.hud) WhileEnabled(_stage.hud->OnHoveredPastilleChanged, pastille, "pastille");

  for (const UITargetEntry& entry : uiTargets) {
    // Handlers hold their own copy of the key, so they do not point into uiTargets.
    auto report = [this, key = entry.key](TutorialAdvance happened) {
      return [=, this] { AdvanceIf(&StepCondition::IsMetByKey, happened, key); };
    };
    // The names are part of the subscription key: two entries that share a key but have different
    // buttons both stay subscribed.
    if (Button* button = ComponentOn<Button>(FindByNames(entry.button)))
      WhileEnabled(button->clicked, report(UIClicked), "click " + entry.key + entry.button);
    if (Object* hovered = FindByNames(entry.hoverProxy))
      WhileEnabled(hovered->GetOrAdd<TutorialHoverProxy>().OnEntered, report(UIHovered),
                   "hover " + entry.key + entry.hoverProxy);
  }
}

// Needs a current step. The flag holds whether the part was open at the last look, so only a
// change from open to closed advances: closed, open, open, closed requests it at the fourth look,
// and a part that was never open requests nothing.
void TutorialController::WatchClosing() {
  if (_currentStep->advanceCondition != UIClosed) return;
  bool isOpen = IsActive(_registry.ResolveKeyObject(_currentStep->advanceUIKey));
  if (std::exchange(_uiClosedWatchActive, isOpen) && !isOpen) RequestAdvance();
}

}  // namespace features
