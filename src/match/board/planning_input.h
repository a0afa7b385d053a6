#pragma once
// The planning of a turn as others see it: cameras, name labels, panels and arrows watch it, lessons restrict it.

#include "match/common.h"

namespace match {

enum class InputState { Idle, PawnSelected, SpellTargeting, ReviveTileTargeting, WaitingForTurn };
ENUM(InputState, Idle, PawnSelected, SpellTargeting, ReviveTileTargeting, WaitingForTurn)

// What lessons forbid.
struct PlanningLocks {
  bool SelectionDisabled = false;      // no pawn may be selected
  bool InputBlocked = false;           // the board takes no clicks
  bool SelectionLocked = false;        // the selection may neither change nor go
  bool ActionDeletionLocked = false;   // what is planned stays planned
  Name RestrictSelectionToPawnId;      // only this pawn
  std::optional<Position> ForcedTargetTile;  // moves and spells go there or nowhere
};

struct PlanningInput : Component, PlanningLocks {
  base::Event<const Pawn&> OnPawnHovered;
  base::Event<> OnPawnUnhovered;
  base::Event<const Pawn&> OnPawnSelected;
  base::Event<> OnPawnDeselected;
  base::Event<const core::Spell&> OnSpellSelected;
  base::Event<> OnSpellDeselected;
  base::Event<> OnActionsChanged;
  base::Event<> OnPlanRestored;  // it shows again, after something else was on the board
  base::Event<> OnReviveTileConfirmed;
  // Also when it was written without a change. There may be no pawn or no spell.
  base::Event<InputState, const Pawn*, const core::Spell*> OnInputStateChanged;

  // A turn replaces all pawns, so they are known by their ids. None: nothing is chosen, or it is gone.
  const Pawn* SelectedPawn() const;
  const core::Spell* SelectedSpell() const;
  const Pawn* HoveredPawn() const;

  // Only the flows of the input write to these.
  InputState CurrentState = InputState::Idle;
  Name selectedPawnId, selectedSpellId, hoveredPawnId, reviveTargetId;
  std::optional<Position> hoveredTile;  // what lights up is what a click takes
  std::function<bool(Vec2 pixel)> isCovered;  // by panels that take no clicks themselves, but keep them from the board
  int selectionTurnNumber = -1;  // actions of another turn are refused
  void SetState(InputState state);

 protected:
  virtual const GameState* State() const { return nullptr; }  // of the match that is planned

 private:
  const Pawn* Find(Name pawnId) const;
};

}  // namespace match
