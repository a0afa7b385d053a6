#include "core/ai/match_options.h"

#include "core/ai/judging.h"
#include "core/model/spell.h"
#include "core/rules/path_finder.h"

namespace core {

MatchOptions::MatchOptions(const GameState& state, base::Name ownerId, const PlayerActions* opponentPlan, int maxMoves,
                           int maxSpellTargets)
    : _state(state), _maxMoves(maxMoves), _maxSpellTargets(maxSpellTargets) {
  for (const Pawn& pawn : state.LivingPawns()) {
    if (pawn.PlayerId == ownerId) _ownTiles.Add(pawn.Position);
    if (!state.AreEnemies(pawn.PlayerId, ownerId)) continue;
    _enemyTiles.Add(pawn.Position);
    if (pawn.IsKing) _enemyKingTiles.Add(pawn.Position);
  }
  _threatTiles = _enemyTiles;
  if (opponentPlan)
    for (const GameAction& action : opponentPlan->Actions)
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
  for (Position tile : ChooseMoves(pawn)) {
    options.StepTo(tile);
    addActs(tile);
  }
  return options.Take();
}

std::vector<Position> MatchOptions::ChooseMoves(const Pawn& pawn) const {
  TileSet reached = PathFinder::GetMoveTiles(_state, pawn);
  std::vector<Position> moves(reached.begin(), reached.end());
  SortByDistance(moves, _enemyTiles);
  auto add = [&](Position tile) {
    if (std::ranges::find(moves, tile) == moves.end()) moves.push_back(tile);
  };
  if (std::ssize(moves) > _maxMoves && !pawn.IsKing) {  // a king has to flee, too
    moves.resize(static_cast<std::size_t>(_maxMoves));
    for (Position tile : reached)
      if (HasPickup(_state, tile) || PaysEnergy(_state, tile)) add(tile);
  }
  if (pawn.IsKing)
    for (Position tile : _enemyKingTiles)
      if (reached.Contains(tile)) add(tile);
  return moves;
}

std::vector<Position> MatchOptions::GetSpellTargets(Position from, const Spell& spell) const {
  if (spell.SelfTarget) return {from};
  std::vector<Position> targets = FindAims(_state, spell, from, spell.AllyTargetOnly ? _ownTiles : _threatTiles);
  KeepNearest(targets, from, _maxSpellTargets);
  return targets;
}

}  // namespace core
