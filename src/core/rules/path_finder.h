#pragma once
// Searches over the tiles of a board. Pawns never stand in the way; a caller that wants tiles left out passes them.

#include <optional>

#include "core/model/game_state.h"
#include "core/model/tile_set.h"

namespace core {

struct PathFinder {
  static TileSet GetReachableTiles(const GameState& state, Position origin, int maxSteps,
                                   const TileSet* blocked = nullptr);
  // Where the pawn may go this turn: its steps and its jumps to its own bomb marks.
  static TileSet GetMoveTiles(const GameState& state, const Pawn& pawn, const TileSet* blocked = nullptr);
  static bool CanMoveTo(const GameState& state, const Pawn& pawn, Position target);  // whether it is one of them
  static Tiles GetBombMarkMoveTiles(const GameState& state, const Pawn& pawn);
  static bool IsBombMarkMove(const GameState& state, const Pawn& pawn, Position target);

  static TileDistances GetBfsDistances(const GameState& state, Position goal, const TileSet* blocked = nullptr);
  // Walks down the distances to the goal. On ties its route differs from that of a planned move, on purpose.
  static std::optional<Tiles> FindBfsPath(const GameState& state, Position source, Position goal);
  static Tiles BuildStraightPath(Position from, Position to);  // along X first, whatever lies there
  // In leaps of a length between the two ranges.
  static TileDistances GetLeapBfsDistances(const GameState& state, Position goal, int minRange, int maxRange,
                                           const TileSet* blocked = nullptr);
};

}  // namespace core
