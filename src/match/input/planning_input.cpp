/*
 * Finds the pawns and the spell behind the stored ids anew at each call, so nothing points into an
 * old state; without an id or a match the result is null.
 */
#include "match/input/planning_input.h"

#include "match/orchestration/game_manager.h"

namespace match {
namespace {

const Pawn* FindPawn(Name pawnId) {
  const GameManager& game = GameManager::Instance();
  return pawnId && game.CurrentState() ? game.CurrentState()->FindPawn(pawnId) : nullptr;
}

}  // namespace

const Pawn* PlanningInput::SelectedPawn() const { return FindPawn(selectedPawnId); }
const Pawn* PlanningInput::HoveredPawn() const { return FindPawn(hoveredPawnId); }

const core::Spell* PlanningInput::SelectedSpell() const {
  const Pawn* pawn = selectedSpellId ? SelectedPawn() : nullptr;
  return pawn ? pawn->FindAvailableSpellById(selectedSpellId) : nullptr;
}

void PlanningInput::SetState(InputState state) {
  // Stored before the event, so that listeners who read the field agree with what they are told.
  CurrentState = state;
  OnInputStateChanged.Raise(state, SelectedPawn(), SelectedSpell());
}

}  // namespace match
