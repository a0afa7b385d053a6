#pragma once
// What the opponent of offline matches lets a pawn consider.

#include "core/ai/pawn_options.h"
#include "core/model/tile_set.h"

namespace core {

class MatchOptions {
 public:
  // `opponentPlan` is what the enemies are expected to do, if anything is known of it.
  MatchOptions(const GameState& state, base::Name ownerId, const PlayerActions* opponentPlan, int maxMoves,
               int maxSpellTargets);

  PawnOptions GeneratePawnOptions(const Pawn& pawn) const;

 private:
  std::vector<Position> ChooseMoves(const Pawn& pawn) const;
  std::vector<Position> GetSpellTargets(Position from, const Spell& spell) const;

  const GameState& _state;
  int _maxMoves, _maxSpellTargets;
  TileSet _ownTiles, _enemyTiles, _enemyKingTiles;
  TileSet _threatTiles;  // where enemies stand or are going
};

}  // namespace core
