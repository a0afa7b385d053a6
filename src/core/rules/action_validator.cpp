// One action on its own.
#include "core/rules/action_validator.h"

#include "core/model/spell.h"
#include "core/rules/path_finder.h"
#include "core/rules/planned_turn.h"

namespace core {
namespace {

ValidationResult ValidateMove(const GameState& state, const Pawn& pawn, const GameAction& action) {
  if (!state.IsValidPosition(action.TargetPosition)) return Fail(reasons::OutsideBoard);
  // The tile comes first, so PathFinder is asked only about positions that IsValidPosition
  // accepts.
  if (!PathFinder::CanMoveTo(state, pawn, action.TargetPosition)) return Fail(reasons::OutOfReach, pawn.Name);
  return ValidationResult::Success();
}

ValidationResult ValidateSpell(const Pawn& pawn, const GameAction& action) {
  // A missing id and an empty one are refused alike.
  base::Name spellId = action.SpellId.value_or(base::Name());
  if (!spellId) return Fail(reasons::NoSpellNamed);
  if (!pawn.FindAvailableSpellById(spellId)) return Fail(reasons::SpellNotOwned, pawn.Name, spellId);
  if (pawn.HasEffect(StatusEffectType::Silence) || pawn.HasEffect(StatusEffectType::Stun))
    return Fail(reasons::SilencedForSpells, pawn.Name);
  return ValidationResult::Success();
}

bool HasLivingKing(const GameState& state, base::Name playerId) {
  for (const Pawn& pawn : state.GetPlayerPawns(playerId))
    if (pawn.IsKing) return true;
  return false;
}

ValidationResult ValidateResurrect(const GameState& state, const Pawn& actor, const GameAction& action,
                                   base::Name playerId) {
  // A pawn that can't revive now is stopped in two cases. One with CanResurrect has yet to reach
  // its level; any other is stopped while a king is found among the player's pawns. With no king
  // there, it goes on to the checks below.
  if (!actor.CanResurrectNow()) {
    if (actor.CanResurrect) return Fail(reasons::RevivesAtLevelThree, actor.Name);
    if (HasLivingKing(state, playerId)) return Fail(reasons::OnlyKingsRevive);
  }
  if (actor.HasEffect(StatusEffectType::Stun)) return Fail(reasons::StunnedForRevival, actor.Name);
  if (actor.HasEffect(StatusEffectType::Silence)) return Fail(reasons::SilencedForRevival, actor.Name);

  if (!action.TargetPawnId.value_or(base::Name())) return Fail(reasons::NobodyToRevive);
  const Pawn* target = state.FindPawn(action.TargetPawnId);
  if (!target) return Fail(reasons::TargetMissing);
  if (target->IsAlive) return Fail(reasons::NotDead, target->Name);
  if (target->IsSummon) return Fail(reasons::RevivesSummon);
  if (target->PlayerId != playerId) return Fail(reasons::RevivesEnemy);
  // The price is the target's RespawnCost, or 0 for a free reviver. Energy is compared whole here;
  // what other planned actions reserve is counted in ActionInContext.
  int cost = RevivesForFree(actor) ? 0 : target->RespawnCost;
  int energy = state.RequirePlayer(playerId).Energy;
  if (energy < cost) return Fail(reasons::NoEnergyToRevive, target->Name, cost, energy);
  return ValidationResult::Success();
}

// Judges the target alone: the acting pawn only has to pass the checks in ValidateAction, and may
// be a different one.
ValidationResult ValidateEvolve(const GameState& state, const GameAction& action, base::Name playerId) {
  if (!action.TargetPawnId.value_or(base::Name())) return Fail(reasons::NobodyToEvolve);
  const Pawn* target = state.FindPawn(action.TargetPawnId);
  if (!target) return Fail(reasons::TargetMissing);
  if (!target->IsAlive) return Fail(reasons::DeadForEvolution, target->Name);
  if (target->PlayerId != playerId) return Fail(reasons::EvolvesEnemy);
  if (target->IsSummon) return Fail(reasons::EvolvesSummon, target->Name);
  if (target->Level >= EvolutionLevel::Gold) return Fail(reasons::FullyEvolved, target->Name);
  // One spell with EvolvesOnCast is enough to bar the paid way, even when the energy is there.
  if (std::ranges::any_of(target->Spells, &Spell::EvolvesOnCast)) return Fail(reasons::EvolvesBySpell, target->Name);
  int energy = state.RequirePlayer(playerId).Energy;
  // Energy equal to the cost is enough: 3 for a cost of 3 passes, 2 does not.
  if (energy < target->NextEvolutionCost())
    return Fail(reasons::NoEnergyToEvolve, target->Name, target->NextEvolutionCost(), energy);
  return ValidationResult::Success();
}

}  // namespace

ValidationResult ActionValidator::ValidateAction(const GameState& state, base::Name playerId,
                                                 const GameAction& action) const {
  if (action.Type == ActionType::SendEnemy) return ValidationResult::Success();  // its cost is part of the reserve
  // Existence, life and ownership are settled before the switch, so the helpers can count on a
  // living pawn of this player without asking again.
  const Pawn* pawn = state.FindPawn(action.PawnId);
  if (!pawn) return Fail(reasons::UnknownPawn, action.PawnId);
  if (!pawn->IsAlive) return Fail(reasons::Dead, pawn->Name);
  if (pawn->PlayerId != playerId) return Fail(reasons::SomebodyElses, pawn->Name);
  switch (action.Type) {
    case ActionType::Move: return ValidateMove(state, *pawn, action);
    case ActionType::CastSpell: return ValidateSpell(*pawn, action);
    case ActionType::Resurrect: return ValidateResurrect(state, *pawn, action, playerId);
    case ActionType::Evolve: return ValidateEvolve(state, action, playerId);
    // A kind without a case is refused here, while ValidateActionInContext lets it through.
    default: return Fail(reasons::UnknownAction);
  }
}

bool ActionValidator::IsWithinSpellRange(const Spell& spell, Position from, Position to) {
  int distance = from.DistanceTo(to);
  // Both ends count: with MinRange 2 and Range 4, distances 2 to 4 pass while 1 and 5 fail.
  return spell.MinRange <= distance && distance <= spell.Range;
}

}  // namespace core
