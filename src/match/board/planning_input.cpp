/*
 * Looks pawns and spells up by stored id in the present state at each call, so no pointer is held
 * across a turn.
 */
#include "match/board/planning_input.h"

namespace match {

const Pawn* PlanningInput::Find(Name pawnId) const {
  const GameState* state = pawnId ? State() : nullptr;
  return state ? state->FindPawn(pawnId) : nullptr;
}

const Pawn* PlanningInput::SelectedPawn() const { return Find(selectedPawnId); }
const Pawn* PlanningInput::HoveredPawn() const { return Find(hoveredPawnId); }

const core::Spell* PlanningInput::SelectedSpell() const {
  // Without its pawn a spell id finds nothing, even if the id is still set.
  const Pawn* pawn = selectedSpellId ? SelectedPawn() : nullptr;
  return pawn ? pawn->FindAvailableSpellById(selectedSpellId) : nullptr;
}

void PlanningInput::SetState(InputState state) {
  CurrentState = state;
  OnInputStateChanged.Raise(state, SelectedPawn(), SelectedSpell());
}

}  // namespace match
