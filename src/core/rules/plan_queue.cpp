// Editing a plan: queueing an action, cancelling a pawn, and what else changes with it.
#include "core/model/spell.h"
#include "core/rules/planned_turn.h"

namespace core {
namespace {

// A new action replaces planned ones in up to three groups. Gives the number of the group, 0 for what stays.
int ReplacementGroup(const GameAction& action, const GameAction& planned) {
  using enum ActionType;
  bool isOnPawn = planned.Type == Resurrect || planned.Type == Evolve;
  switch (action.Type) {
    case Move: return planned.Type == Move && planned.PawnId == action.PawnId ? 1 : 0;
    case CastSpell:
      // A pawn's own cast and a revival or evolution of that pawn exclude each other, whichever is
      // queued first; the case below mirrors this one.
      if (isOnPawn) return planned.TargetPawnId == action.PawnId ? 2 : 0;
      return planned.Type == CastSpell && planned.PawnId == action.PawnId ? 1 : 0;
    case Resurrect:
    case Evolve:
      if (planned.Type == CastSpell) return planned.PawnId == action.TargetPawnId ? 2 : 0;
      if (!isOnPawn || planned.TargetPawnId != action.TargetPawnId) return 0;
      return planned.Type == action.Type ? 1 : 3;
    default: return 0;
  }
}

// Allies' spells follow the pawn that they are aimed at.
void AimAt(Position tile, const ActionValidator::AimedSpell& aimed, Plan& plan) {
  // The pointer is turned into an index, so it must still point into this very plan, with nothing
  // added or erased since the search.
  plan[static_cast<std::size_t>(aimed.Action - plan.data())].TargetPosition = tile;
}

// What the mover planned before follows it to its new tile, or is dropped when that is out of reach.
bool StaysPossible(const Pawn& mover, GameAction& planned, Position tile) {
  if (planned.PawnId != mover.Id) return true;
  if (planned.Type == ActionType::Resurrect)
    return !planned.HasTargetPosition() || planned.TargetPosition.DistanceTo(tile) < 2;
  if (planned.Type != ActionType::CastSpell) return true;
  const Spell* spell = mover.FindAvailableSpellById(planned.SpellId);
  if (!spell) return false;
  // A self-targeted spell moves along with its caster and needs no range check; any other keeps
  // its tile and must reach it from the new one.
  if (spell->SelfTarget) planned.TargetPosition = tile;
  return spell->SelfTarget || ActionValidator::IsWithinSpellRange(*spell, tile, planned.TargetPosition);
}

}  // namespace

Plan ActionValidator::ApplyDedup(Plan& plan, const GameAction& action) {
  Plan replaced;
  // The result is ordered by group, then by place in the plan. Queueing Evolve on a pawn whose
  // cast and older Evolve are planned, in that order, gives the Evolve first, then the cast.
  for (int group = 1; group <= 3; ++group) {
    auto isReplaced = [&](const GameAction& planned) { return ReplacementGroup(action, planned) == group; };
    std::ranges::copy_if(plan, std::back_inserter(replaced), isReplaced);
    std::erase_if(plan, isReplaced);
  }
  return replaced;
}

Plan ActionValidator::QueueAction(const GameState& state, Plan& plan, const GameAction& action) {
  const Pawn* mover = action.Type == ActionType::Move ? state.FindPawn(action.PawnId) : nullptr;
  // Has to run before ApplyDedup: the allies' spells are found by the mover's old planned tile,
  // which is lost once its old move is erased, and erasing would leave the Action pointers stale.
  if (mover)
    for (const AimedSpell& aimed : FindSpellsAimedAtPawn(state, plan, *mover))
      AimAt(action.TargetPosition, aimed, plan);
  Plan removed = ApplyDedup(plan, action);
  plan.push_back(action);
  if (!mover) return removed;
  // The index advances only when an action stays, because an erase slides the next one into its
  // place.
  for (std::size_t i = 0; i < plan.size();) {
    if (StaysPossible(*mover, plan[i], action.TargetPosition)) {
      ++i;
    } else {
      removed.push_back(plan[i]);
      plan.erase(plan.begin() + static_cast<std::ptrdiff_t>(i));
    }
  }
  return removed;
}

ValidationResult ActionValidator::TryQueue(const GameState& state, base::Name playerId, Plan& plan,
                                           GameAction action) const {
  if (auto alone = ValidateAction(state, playerId, action); !alone) return alone;
  // This check gets the local copy by reference and may alter it; the later steps use the altered
  // action. The plan itself changes only after all three checks pass.
  if (auto planned = ValidateActionInContext(state, playerId, action, plan); !planned) return planned;
  if (auto turn = CheckQueueKeepsTurnSubmittable(state, playerId, plan, action); !turn) return turn;
  QueueAction(state, plan, action);
  return ValidationResult::Success();
}

ValidationResult ActionValidator::TryCancel(const GameState& state, base::Name playerId, Plan& plan,
                                            base::Name pawnId) const {
  // The checks work on this copy, so a refused cancel leaves the plan as it was.
  PlayerActions rest{playerId, {}};
  if (auto cancelled = BuildCancelledActions(state, plan, pawnId, rest.Actions); !cancelled) return cancelled;
  // A pawn whose move is cancelled stays where it stands, and another planned move may end on that
  // tile.
  if (!CheckFinalPositionCollisions(state, rest)) return Fail(reasons::CancelCollides);
  if (auto enterable = CheckHumanEnterable(state, rest); !enterable) return enterable;
  auto submittable = KeepsTurnSubmittable(state, playerId, plan, rest.Actions);
  if (submittable) plan = std::move(rest.Actions);
  return submittable;
}

ValidationResult ActionValidator::BuildCancelledActions(const GameState& state, const Plan& plan, base::Name pawnId,
                                                        Plan& remaining) {
  const Pawn* pawn = state.FindPawn(pawnId);
  // Read from the full plan, since the pawn's move is erased below while allies' spells still aim
  // at its end.
  Position planned = pawn ? PlannedPosition(*pawn, plan) : Position::None;
  remaining = plan;
  std::erase_if(remaining, [pawnId](const GameAction& action) {
    bool isOnPawn = action.Type == ActionType::Resurrect || action.Type == ActionType::Evolve;
    return action.PawnId == pawnId || (isOnPawn && action.TargetPawnId == pawnId);
  });
  if (!pawn || !pawn->IsAlive) return ValidationResult::Success();
  for (const AimedSpell& aimed : FindSpellsAimedAt(state, remaining, *pawn, planned)) {
    // Casters are measured from where the remaining plan puts them. A failure can leave earlier
    // spells already re-aimed, so the remaining plan is usable only on success.
    if (!IsWithinSpellRange(*aimed.Spell, PlannedPosition(*aimed.Caster, remaining), pawn->Position))
      return Fail(reasons::LosesItsTarget, aimed.Spell->Name, pawn->Name);
    AimAt(pawn->Position, aimed, remaining);
  }
  return ValidationResult::Success();
}

ValidationResult ActionValidator::KeepsTurnSubmittable(const GameState& state, base::Name playerId, const Plan& before,
                                                       const Plan& after) const {
  PlayerActions tried{playerId, after};
  ValidationResult result = ValidateActions(state, tried);
  if (result) return result;
  // A refusal counts only if the old plan passes. When that fails too, the change goes through, so
  // a plan with several faults can be mended one action at a time.
  tried.Actions = before;
  return ValidateActions(state, tried) ? result : ValidationResult::Success();
}

ValidationResult ActionValidator::CheckQueueKeepsTurnSubmittable(const GameState& state, base::Name playerId,
                                                                 const Plan& plan, const GameAction& action) const {
  Plan after = plan;
  QueueAction(state, after, action);
  return KeepsTurnSubmittable(state, playerId, plan, after);
}

}  // namespace core
