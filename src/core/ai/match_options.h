#pragma once
// What the opponent of offline matches lets a pawn consider.

#include "core/ai/pawn_options.h"
#include "core/model/tile_set.h"

namespace core {

class MatchOptions {
 public:
  // Spells are also aimed at where the enemies go in this plan of theirs.
  MatchOptions(const GameState& state, base::Name ownerId, const PlayerActions& opponentPlan);

  PawnOptions GeneratePawnOptions(const Pawn& pawn) const;

 private:
  std::vector<Position> GetSpellTargets(Position from, const Spell& spell) const;
  bool IsStrike(const Pawn& pawn, const PawnOption& option) const;

  const GameState& _state;
  TileSet _ownTiles, _enemyTiles, _enemyKingTiles;
  TileSet _threatTiles;  // where enemies stand or are going
};

}  // namespace core
