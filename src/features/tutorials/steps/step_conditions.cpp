/*
 * Compares what happened in the match with the advance condition of one step and answers whether
 * the step is fulfilled. Each check pairs the kind of condition with the details the step names,
 * such as a pawn, a spell, a key, a tile or a count. Nothing is remembered between calls: an
 * answer rests on the arguments, the step's fields and what its pawn reference resolves to.
 */
#include "features/tutorials/steps/step_conditions.h"

#include <algorithm>

#include "base/text.h"

namespace features {

using enum TutorialAdvance;

static bool MatchesPawnRef(base::Name pawnId, std::string_view pawnRef) {
  // An unset id matches no reference, not even one that resolves to empty text, which would
  // otherwise compare equal.
  return pawnId && pawnId.Text() == ResolvePawnRefToRuntimeId(pawnRef);
}

static bool IsWanted(const core::GameAction& action, const TutorialStepSO& step) {
  bool isCast = action.Type == core::ActionType::CastSpell, isAimed = isCast || action.Type == core::ActionType::Move;
  if (action.Type != step.advanceActionType) return false;
  // A reference that resolves to nothing lets any pawn pass.
  if (!ResolvePawnRefToRuntimeId(step.advancePawnRef).empty() && !MatchesPawnRef(action.PawnId, step.advancePawnRef))
    return false;
  // Only moves and spells are compared by tile; for other types the target is ignored.
  if (isAimed && action.TargetPosition != step.advancePosition) return false;
  return !isCast || step.advanceSpellId.empty() || (action.SpellId && action.SpellId->Text() == step.advanceSpellId);
}

bool StepCondition::IsMetByPawn(TutorialAdvance happened, const core::Pawn& pawn) const {
  return Is(happened) && (step.advancePawnRef.empty() || MatchesPawnRef(pawn.Id, step.advancePawnRef));
}

bool StepCondition::IsMetBySpell(base::Name spellId, const core::Pawn* selected) const {
  if (!step.advanceSpellId.empty() && spellId.Text() != step.advanceSpellId) return false;
  // With no pawn selected, the spell counts only if the step names no pawn.
  return selected ? IsMetByPawn(SpellSelected, *selected) : Is(SpellSelected) && step.advancePawnRef.empty();
}

bool StepCondition::IsMetByPlan(std::span<const core::GameAction> actions) const {
  auto isOfPawn = [&](const core::GameAction& action) { return MatchesPawnRef(action.PawnId, step.advancePawnRef); };
  switch (step.advanceCondition) {
    case AnyActionAdded: return !actions.empty();
    case ActionAddedForPawn: return std::ranges::any_of(actions, isOfPawn);
    // True for an empty plan too: what counts is that no action of the pawn is left.
    case ActionRemovedForPawn: return std::ranges::none_of(actions, isOfPawn);
    // Exactly that many: with advanceCount 2, a plan of 3 actions fails.
    case ActionsCount: return std::ssize(actions) == step.advanceCount;
    case SpecificActionQueued:
      return std::ranges::any_of(actions, [&](const auto& one) { return IsWanted(one, step); });
    default: return false;
  }
}

bool StepCondition::IsMetByKey(TutorialAdvance happened, std::string_view key) const {
  return Is(happened) && base::EqualAnyCase(key, step.advanceUIKey);
}

bool StepCondition::IsMetByTurn(const core::GameState* after) const {
  auto hasArrived = [&](const core::Pawn& pawn) {
    return MatchesPawnRef(pawn.Id, step.advancePawnRef) && pawn.IsAlive && pawn.Position == step.advancePosition;
  };
  return Is(TurnResolved) || (Is(PawnAtPosition) && after && std::ranges::any_of(after->Pawns, hasArrived));
}

bool StepCondition::IsMetByDeadKing(const core::GameState* after, base::Name localPlayerId) const {
  auto isEnemyKing = [&](const core::Pawn& pawn) {
    return pawn.IsKing && pawn.IsAlive && pawn.PlayerId != localPlayerId;
  };
  // Without a state nothing is won; with two enemy kings, both must be dead.
  return Is(EnemyKingKilled) && after && std::ranges::none_of(after->Pawns, isEnemyKing);
}

}  // namespace features
