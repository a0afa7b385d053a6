#pragma once
// What the puzzle opponent's generator knows of the other side's turn: where its pawns stand, and which tiles its plan
// brings somebody onto or away from.

#include <optional>

#include "core/model/action.h"
#include "core/model/game_state.h"
#include "core/model/tile_set.h"

namespace core {

class RivalPicture {
 public:
  RivalPicture(const GameState& state, base::Name rivalId, const PlayerActions* plan);

  const Pawn* King() const { return _king; }  // living or not
  const TileSet& PlannedPositions() const { return _plannedPositions; }  // held now, or reached this turn
  const TileSet& RelocationTiles() const { return _relocationTiles; }
  std::optional<Position> KingMove() const { return _kingMove; }
  std::optional<Position> KingSwapTile() const { return _kingSwapTile; }  // where a swap puts the king

 private:
  Position StartOf(const Pawn& pawn) const;  // of its spell: where the plan moves it first
  void ReadCast(const GameAction& cast);
  void ReadSummon(const Pawn& caster, const Spell& spell, Position target);
  void ReadSwap(const Pawn& caster, Position target);
  void AddCharge(const Pawn& caster, const Spell& spell);
  void AddRelocation(Position tile);

  const GameState& _state;
  const PlayerActions* _plan;
  const Pawn* _king;
  TileSet _plannedPositions, _relocationTiles;
  std::optional<Position> _kingMove, _kingSwapTile;
};

}  // namespace core
