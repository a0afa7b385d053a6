/*
 * Sends each change of the plan to the match and reacts when the answer comes. Ask starts Carry
 * and returns at once; Carry waits, then either shows the refusal or redraws the plan, tells the
 * listeners and runs the follow-up of the request. Cancelling takes a similar path, but is checked
 * here first for what it would do to the other pawns. Since the selection may change during the
 * wait, it is compared only after the answer.
 */
#include "match/input/plan_editing.h"

#include "base/log.h"
#include "match/input/pawn_selection.h"
#include "match/input/selection_marks.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/planning/own_plan.h"
#include "match/orchestration/planning/shown_plan.h"
#include "match/orchestration/planning/turn_planning.h"
#include "ui/loc/loc.h"
#include "ui/loc/refusal_text.h"
#include "ui/notice/error_toast.h"

namespace match {

using core::ActionType, ui::Loc, ui::Sounds, ui::SoundManager;

void PlanEditing::Refuse(std::string_view title, std::string_view reason) {
  // A refusal without a reason stays silent.
  if (!reason.empty()) ui::ErrorToast::ShowMessage(title, reason);
}

std::string PlanEditing::CollisionText() {
  return Loc::TOr("code.playerinputcontroller.cette_action_n_est_pas_possible_car_cela_a",
                  "Deux de tes champions finiraient sur la même case.");
}

void PlanEditing::Ask(Request request) { _input.Start(Carry(std::move(request))); }

// The request is taken by value, because this goes on after the caller has returned.
Sequence PlanEditing::Carry(Request request) {
  ActionResponse answer =
      co_await GameManager::Instance().planning().AddActionAsync(request.action, request.turnNumber);
  GameManager& game = GameManager::Instance();
  // Asked only now: whoever has turned to another pawn meanwhile must not have that selection
  // changed by the follow-up.
  bool isSelected = _input.selectedPawnId == request.action.PawnId;
  if (!answer.Success) {
    if (request.action.Type == ActionType::Evolve) base::LogWarning("[QueueEvolve] Failed: " + answer.Refusal.Message);
    Refuse(request.title, ui::RefusalText(answer.Refusal));
    if (isSelected && request.refused) request.refused();
    co_return;
  }
  if (request.sound) SoundManager::Sfx(request.sound);
  // The plan is drawn before listeners and follow-up run, so that they meet its new look.
  ShowPlan(game);
  _input.OnActionsChanged.Raise();
  if (isSelected && request.accepted) request.accepted();
}

// --- moves ------------------------------------------------------------------------------------------------------

void PlanEditing::Move(const Pawn& pawn, Position tile) {
  // The turn number is that of the moment of selection, not of the click, so the request names the
  // turn the player was looking at.
  Ask({.action = {.Type = ActionType::Move, .PawnId = pawn.Id, .TargetPosition = tile},
       .title = Loc::TOr("toast.title.move", "Déplacement impossible"),
       .sound = &Sounds::moveQueued,
       .turnNumber = _input.selectionTurnNumber,
       .accepted = [this] { GoOnWithSpells(); }});
}

void PlanEditing::GoOnWithSpells() {
  const Pawn* pawn = _input.SelectedPawn();
  if (!pawn) return;
  // On a slow line he may have chosen more before the answer came.
  bool isAiming = _input.CurrentState == InputState::SpellTargeting && _input.SelectedSpell();
  // He is already aiming a spell or choosing a tile for a revival, so only the marks are drawn
  // anew and his choice is kept.
  if (isAiming || _input.CurrentState == InputState::ReviveTileTargeting) {
    _selection.ClearMarks();
    return _marks.Refresh();
  }
  // A king keeps his selection after a move and does not go on to spells.
  if (pawn->IsKing) return _input.SetState(InputState::PawnSelected);
  if (pawn->AvailableSpells().empty()) return _selection.Drop();
  // Targeting begins without a spell. Until one is chosen, a click on the board still selects
  // pawns.
  _input.selectedSpellId = {};
  _input.SetState(InputState::SpellTargeting);
  _selection.ClearMarks();
  _marks.ShowSelected(*pawn);
}

// --- the rest ---------------------------------------------------------------------------------------------------

void PlanEditing::Evolve(const Pawn& pawn) {
  Ask({.action = {.Type = ActionType::Evolve, .PawnId = pawn.Id, .TargetPawnId = pawn.Id},
       .title = Loc::TOr("toast.title.evolve", "Évolution impossible"),
       .sound = &Sounds::evolveQueued});
}

void PlanEditing::CancelPawnActions(Name pawnId) {
  const GameManager& game = GameManager::Instance();
  if (!pawnId || _input.ActionDeletionLocked || !game.CurrentState()) return;
  OwnPlan plan(game);
  std::string title = Loc::TOr("toast.title.cancel", "Annulation impossible");
  // Without its actions the pawn stays where it stands, and a friend may already be planned for
  // that tile. This is checked first, as its message is the more exact one.
  if (plan.CollidesWithout(pawnId)) return Refuse(title, CollisionText());
  if (!plan.IsEnterableWithout(pawnId))
    return Refuse(title, Loc::TOr("code.playerinputcontroller.impossible_d_annuler_un_allie_compte_se_de",
                                  "Un allié compte se déplacer sur cette case."));
  _input.Start(CarryCancellation(pawnId));
}

Sequence PlanEditing::CarryCancellation(Name pawnId) {
  ActionResponse answer = co_await GameManager::Instance().planning().RemoveActionsForPawnAsync(pawnId);
  GameManager& game = GameManager::Instance();
  if (!answer.Success)
    co_return Refuse(Loc::TOr("toast.title.cancel", "Annulation impossible"), ui::RefusalText(answer.Refusal));
  ShowPlan(game);
  // Another pawn that was selected during the wait stays selected.
  if (_input.selectedPawnId == pawnId) _selection.Drop();
  _input.OnActionsChanged.Raise();
}

}  // namespace match
