// One action on its own.
#include "core/rules/action_validator.h"

#include "core/model/spell.h"
#include "core/rules/path_finder.h"
#include "core/rules/planned_turn.h"

namespace core {
namespace {

ValidationResult Fail(std::string message) { return ValidationResult::Fail(std::move(message)); }
ValidationResult Fail(const Pawn& pawn, std::string_view what) { return Fail(pawn.Name.String() + std::string(what)); }

ValidationResult ValidateMove(const GameState& state, const Pawn& pawn, const GameAction& action) {
  if (!state.IsValidPosition(action.TargetPosition)) return Fail("La position cible est hors du plateau");
  if (!PathFinder::CanMoveTo(state, pawn, action.TargetPosition))
    return Fail(pawn, " ne peut pas atteindre cette case (chemin bloqué ou trop loin)");
  return ValidationResult::Success();
}

ValidationResult ValidateSpell(const Pawn& pawn, const GameAction& action) {
  base::Name spellId = action.SpellId.value_or(base::Name());
  if (!spellId) return Fail("Aucun sort spécifié");
  if (!pawn.FindAvailableSpellById(spellId)) return Fail(pawn, " n'a pas accès au sort " + spellId.String());
  if (pawn.HasEffect(StatusEffectType::Silence) || pawn.HasEffect(StatusEffectType::Stun))
    return Fail(pawn, " est réduit au silence et ne peut pas lancer de sort");
  return ValidationResult::Success();
}

bool HasLivingKing(const GameState& state, base::Name playerId) {
  for (const Pawn& pawn : state.GetPlayerPawns(playerId))
    if (pawn.IsKing) return true;
  return false;
}

ValidationResult ValidateResurrect(const GameState& state, const Pawn& actor, const GameAction& action,
                                   base::Name playerId) {
  if (!actor.CanResurrectNow()) {
    if (actor.CanResurrect) return Fail(actor, " doit être au niveau 3 pour ressusciter");
    if (HasLivingKing(state, playerId)) return Fail("Seuls les rois peuvent ressusciter");
  }
  if (actor.HasEffect(StatusEffectType::Stun)) return Fail(actor, " est étourdi et ne peut pas ressusciter");
  if (actor.HasEffect(StatusEffectType::Silence))
    return Fail(actor, " est réduit au silence et ne peut pas ressusciter");

  if (!action.TargetPawnId.value_or(base::Name())) return Fail("Aucun pion cible spécifié pour la résurrection");
  const Pawn* target = state.FindPawn(action.TargetPawnId);
  if (!target) return refusals::NoTarget();
  if (target->IsAlive) return Fail(*target, " n'est pas mort");
  if (target->IsSummon) return Fail("Impossible de ressusciter une invocation");
  if (target->PlayerId != playerId) return Fail("Impossible de ressusciter un pion ennemi");
  int cost = RevivesForFree(actor) ? 0 : target->RespawnCost;
  int energy = state.RequirePlayer(playerId).Energy;
  if (energy < cost) return refusals::NoEnergy("ressusciter " + target->Name.String(), cost, energy);
  return ValidationResult::Success();
}

ValidationResult ValidateEvolve(const GameState& state, const GameAction& action, base::Name playerId) {
  if (!action.TargetPawnId.value_or(base::Name())) return Fail("Aucun pion cible spécifié pour l'évolution");
  const Pawn* target = state.FindPawn(action.TargetPawnId);
  if (!target) return refusals::NoTarget();
  if (!target->IsAlive) return Fail(*target, " est mort et ne peut pas évoluer");
  if (target->PlayerId != playerId) return Fail("Impossible de faire évoluer un pion ennemi");
  if (target->IsSummon) return Fail(*target, " est une invocation et ne peut pas évoluer");
  if (target->Level >= EvolutionLevel::Gold) return Fail(*target, " est déjà au niveau d'évolution maximum");
  if (std::ranges::any_of(target->Spells, &Spell::EvolvesOnCast))
    return Fail(*target, " ne peut évoluer que via son sort");
  int energy = state.RequirePlayer(playerId).Energy;
  if (energy < target->NextEvolutionCost())
    return refusals::NoEnergy("évoluer " + target->Name.String(), target->NextEvolutionCost(), energy);
  return ValidationResult::Success();
}

}  // namespace

ValidationResult ActionValidator::ValidateAction(const GameState& state, base::Name playerId,
                                                 const GameAction& action) const {
  if (action.Type == ActionType::SendEnemy) return ValidationResult::Success();  // its cost is part of the reserve
  const Pawn* pawn = state.FindPawn(action.PawnId);
  if (!pawn) return Fail("Pion " + action.PawnId.String() + " introuvable");
  if (!pawn->IsAlive) return Fail(*pawn, " est mort");
  if (pawn->PlayerId != playerId) return Fail(*pawn, " appartient à un autre joueur");
  switch (action.Type) {
    case ActionType::Move: return ValidateMove(state, *pawn, action);
    case ActionType::CastSpell: return ValidateSpell(*pawn, action);
    case ActionType::Resurrect: return ValidateResurrect(state, *pawn, action, playerId);
    case ActionType::Evolve: return ValidateEvolve(state, action, playerId);
    default: return Fail("Type d'action inconnu");
  }
}

bool ActionValidator::IsWithinSpellRange(const Spell& spell, Position from, Position to) {
  int distance = from.DistanceTo(to);
  return spell.MinRange <= distance && distance <= spell.Range;
}

}  // namespace core
