#include "core/ai/plan_taste.h"

#include "core/model/spell.h"

namespace core {
namespace {

constexpr float ActivityBonus = 200, StrikeMalus = 10, EagerBonus = 300;
constexpr std::size_t eagerChampions = 3;

// What it hits is worth it, or it is worth nothing. A delayed spell shows that only later.
bool IsStrike(const Spell& spell) { return spell.Type == SpellType::Damage && spell.Delay == 0 && !spell.EffectOnSelf; }

}  // namespace

PlanTaste::PlanTaste(const GameState& state, base::Name playerId, base::Random& random, float mercy)
    : _state(state), _mercy(mercy) {
  for (const Pawn& pawn : state.GetPlayerPawns(playerId))
    if (!pawn.IsKing && !pawn.IsSummon) _eager.push_back(pawn.Id);
  random.Shuffle(_eager);
  auto castsNothing = [&state](base::Name champion) {
    return std::ranges::all_of(state.FindPawn(champion)->AvailableSpells(), &Spell::IsPassive);
  };
  std::ranges::stable_partition(_eager, castsNothing);  // who is easily forgotten comes first
  _eager.resize(std::min(_eager.size(), eagerChampions));
}

float PlanTaste::Of(const PlayerActions& plan) const {
  float taste = 0;
  for (const GameAction& action : plan.Actions) {
    const Spell* spell = SpellOf(action);
    if (action.Type != ActionType::Move) taste += spell && IsStrike(*spell) ? -StrikeMalus : ActivityBonus;
    if (spell && MayHoldKing(*spell, action.TargetPosition, plan.PlayerId)) taste -= _mercy;
  }
  for (base::Name champion : _eager)
    if (std::ranges::find(plan.Actions, champion, &GameAction::PawnId) != plan.Actions.end()) taste += EagerBonus;
  return taste;
}

const Spell* PlanTaste::SpellOf(const GameAction& action) const {
  const Pawn* caster = action.Type == ActionType::CastSpell ? _state.FindPawn(action.PawnId) : nullptr;
  return caster ? caster->Spells.Find(action.SpellId.value_or(base::Name())) : nullptr;
}

// A held king can only wait for the next strike. Who counts every tile wins too many matches that way.
bool PlanTaste::MayHoldKing(const Spell& spell, Position target, base::Name playerId) const {
  if (!spell.AppliedEffect || !BlocksMovement(*spell.AppliedEffect)) return false;
  for (const Pawn& pawn : _state.LivingPawns())
    if (pawn.IsKing && !pawn.IsMovementBlocked() && _state.AreEnemies(pawn.PlayerId, playerId) &&
        pawn.Position.ChebyshevDistance(target) <= pawn.Mobility)
      return true;
  return false;
}

}  // namespace core
