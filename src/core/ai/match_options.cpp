#include "core/ai/match_options.h"

#include "core/model/spell.h"
#include "core/rules/path_finder.h"
#include "core/rules/spell_executor.h"

namespace core {

MatchOptions::MatchOptions(const GameState& state, base::Name ownerId, const PlayerActions& opponentPlan)
    : _state(state) {
  for (const Pawn& pawn : state.LivingPawns()) {
    if (pawn.PlayerId == ownerId) _ownTiles.Add(pawn.Position);
    if (!state.AreEnemies(pawn.PlayerId, ownerId)) continue;
    _enemyTiles.Add(pawn.Position);
    if (pawn.IsKing) _enemyKingTiles.Add(pawn.Position);
  }
  _threatTiles = _enemyTiles;
  for (const GameAction& action : opponentPlan.Actions)
    if (action.Type == ActionType::Move) _threatTiles.Add(action.TargetPosition);
}

PawnOptions MatchOptions::GeneratePawnOptions(const Pawn& pawn) const {
  OptionList options(pawn);
  bool mayEvolve = MayEvolve(pawn, EnergyOf(_state, pawn.PlayerId));
  std::vector<const Pawn*> fallen = FindRevivable(_state, pawn);

  auto addActs = [&](Position from) {
    if (!IsSilenced(pawn))
      for (const Spell& spell : pawn.AvailableSpells())
        if (!spell.IsPassive)
          for (Position target : GetSpellTargets(from, spell)) options.Cast(spell, target);
    if (mayEvolve) options.Evolve();
    for (const Pawn* dead : fallen) options.Revive(*dead);
  };
  addActs(pawn.Position);
  for (Position tile : PathFinder::GetMoveTiles(_state, pawn)) {
    options.StepTo(tile);
    addActs(tile);
  }
  PawnOptions all = options.Take();
  for (PawnOption& option : all) option.IsStrike = IsStrike(pawn, option);
  return all;
}

std::vector<Position> MatchOptions::GetSpellTargets(Position from, const Spell& spell) const {
  if (spell.SelfTarget) return {from};
  return FindAims(_state, spell, from, spell.AllyTargetOnly ? _ownTiles : _threatTiles);
}

bool MatchOptions::IsStrike(const Pawn& pawn, const PawnOption& option) const {
  if (option.empty()) return false;
  if (option.End && _enemyKingTiles.Contains(*option.End)) return true;
  const GameAction& act = option.back();
  const Spell* spell = act.Type == ActionType::CastSpell ? pawn.FindAvailableSpellById(*act.SpellId) : nullptr;
  if (!spell || (spell->EffectOnSelf && spell->Type != SpellType::Damage)) return false;
  Position from = option.size() > 1 ? option[0].TargetPosition : pawn.Position;
  return std::ranges::any_of(SpellExecutor::GetAffectedTiles(*spell, from, act.TargetPosition),
                             [this](Position tile) { return _enemyKingTiles.Contains(tile); });
}

}  // namespace core
