#pragma once
// What the planning of a turn tells those who watch it: cameras, name labels, panels, arrows.

#include "match/common.h"

namespace match {

enum class InputState { Idle, PawnSelected, SpellTargeting, ReviveTileTargeting, WaitingForTurn };
ENUM(InputState, Idle, PawnSelected, SpellTargeting, ReviveTileTargeting, WaitingForTurn)

struct PlanningInput : Component {
  base::Event<const Pawn&> OnPawnHovered;
  base::Event<> OnPawnUnhovered;
  base::Event<const Pawn&> OnPawnSelected;
  base::Event<> OnPawnDeselected;
  // Also when it was written without a change. There may be no pawn or no spell.
  base::Event<InputState, const Pawn*, const core::Spell*> OnInputStateChanged;
};

}  // namespace match
