#pragma once
// Whether what just happened is what a step waits for.

#include <span>

#include "core/model/game_state.h"
#include "features/tutorials/tutorial_step.h"

namespace features {

struct StepCondition {
  const TutorialStepSO& step;

  bool Is(TutorialAdvance condition) const { return step.advanceCondition == condition; }

  bool IsMetByPawn(TutorialAdvance happened, const core::Pawn& pawn) const;  // selected, hovered, picked for revival
  bool IsMetBySpell(base::Name spellId, const core::Pawn* selected) const;
  bool IsMetByPlan(std::span<const core::GameAction> actions) const;
  bool IsMetByKey(TutorialAdvance happened, std::string_view key) const;     // clicked, hovered
  bool IsMetByTurn(const core::GameState* after) const;
  bool IsMetByDeadKing(const core::GameState* after, base::Name localPlayerId) const;
};

}  // namespace features
