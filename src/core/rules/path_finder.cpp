/*
 * Breadth-first floods over the board, from which a pawn's moves and the distances to a goal are
 * read. GetReachableTiles spreads out from a pawn and GetMoveTiles adds its bomb mark jumps, while
 * GetLeapBfsDistances spreads back from a goal and FindBfsPath follows its numbers down. Both
 * floods take tiles in the order they were queued, so the first count a tile gets is its smallest.
 * Nothing is kept between calls.
 */
#include "core/rules/path_finder.h"

#include "core/model/spell.h"

namespace core {
namespace {

// A queue that never gives its memory back: a search visits each tile at most once.
struct Frontier {
  base::SmallList<Position, 128> tiles;
  std::size_t next = 0;
  bool IsEmpty() const { return next == tiles.size(); }
  Position Take() { return tiles[next++]; }
  void Add(Position tile) { tiles.push_back(tile); }
};

// A null set blocks nothing. The floods ask this only of tiles they step onto, so the starting
// tile may itself be blocked or invalid.
bool IsOpen(const GameState& state, Position tile, const TileSet* blocked) {
  return state.IsValidPosition(tile) && !(blocked && blocked->Contains(tile));
}

}  // namespace

TileSet PathFinder::GetReachableTiles(const GameState& state, Position origin, int maxSteps, const TileSet* blocked) {
  TileSet reached;
  if (maxSteps <= 0) return reached;
  TileDistances steps;
  steps.Set(origin, 0);
  Frontier frontier;
  frontier.Add(origin);
  while (!frontier.IsEmpty()) {
    Position tile = frontier.Take();
    int taken = tile == origin ? 0 : steps[tile];
    if (taken > 0) reached.Add(tile);
    // A tile at the limit is reached but not expanded: with maxSteps 2, the neighbours get 1 and
    // are expanded, theirs get 2 and end there.
    if (taken >= maxSteps) continue;
    for (Position step : directions) {
      Position next = tile + step;
      // Tiles are marked when queued, not when taken, so one with two reached neighbours is queued
      // once.
      if (next == origin || steps.Has(next) || !IsOpen(state, next, blocked)) continue;
      steps.Set(next, taken + 1);
      frontier.Add(next);
    }
  }
  return reached;
}

TileSet PathFinder::GetMoveTiles(const GameState& state, const Pawn& pawn, const TileSet* blocked) {
  TileSet tiles = GetReachableTiles(state, pawn.Position, pawn.EffectiveMobility(), blocked);
  for (Position mark : GetBombMarkMoveTiles(state, pawn))
    if (!(blocked && blocked->Contains(mark))) tiles.Add(mark);
  return tiles;
}

bool PathFinder::CanMoveTo(const GameState& state, const Pawn& pawn, Position target) {
  int distance = pawn.Position.DistanceTo(target);
  if (distance > pawn.EffectiveMobility()) return IsBombMarkMove(state, pawn, target);
  auto isOpen = [&](const Tiles& path) {
    return std::all_of(path.begin(), path.end(),
                       [&](Position tile) { return tile == pawn.Position || state.IsValidPosition(tile); });
  };
  // Two L-shaped routes are tried before the costlier flood. From (0,0) to (2,1) the first turns
  // at (2,0), and the second, built from the target back, turns at (0,1).
  bool isWayStraight =
      isOpen(BuildStraightPath(pawn.Position, target)) || isOpen(BuildStraightPath(target, pawn.Position));
  // The pawn's own tile would pass the straight test, as that path is just the tile itself, so the
  // distance has to rule it out.
  return distance > 0 && (isWayStraight || GetMoveTiles(state, pawn).Contains(target));
}

Tiles PathFinder::GetBombMarkMoveTiles(const GameState& state, const Pawn& pawn) {
  Tiles tiles;
  for (const BombMark& mark : state.BombMarks)
    if (IsBombMarkMove(state, pawn, mark.Position) &&
        std::find(tiles.begin(), tiles.end(), mark.Position) == tiles.end())
      tiles.push_back(mark.Position);
  return tiles;
}

bool PathFinder::IsBombMarkMove(const GameState& state, const Pawn& pawn, Position target) {
  bool isOwnMark = std::ranges::any_of(
      state.BombMarks, [&](const BombMark& mark) { return mark.Position == target && mark.OwnerPawnId == pawn.Id; });
  return isOwnMark && target != pawn.Position && state.IsValidPosition(target) && pawn.IsAlive &&
         !pawn.IsMovementBlocked() && pawn.Has(SpellTrait::MovesToBombMarks);
}

TileDistances PathFinder::GetBfsDistances(const GameState& state, Position goal, const TileSet* blocked) {
  return GetLeapBfsDistances(state, goal, 1, 1, blocked);
}

std::optional<Tiles> PathFinder::FindBfsPath(const GameState& state, Position source, Position goal) {
  Tiles path{source};
  if (source == goal) return path;
  TileDistances distances = GetBfsDistances(state, goal);
  if (!distances.Has(source)) return std::nullopt;
  while (path.back() != goal) {
    // Only a strictly smaller distance wins, so the walk can't circle, and among equal neighbours
    // the first in directions is taken.
    Position best = path.back();
    for (Position step : directions)
      if (distances[path.back() + step] < distances[best]) best = path.back() + step;
    if (best == path.back()) break;
    path.push_back(best);
  }
  return path;
}

Tiles PathFinder::BuildStraightPath(Position from, Position to) {
  Tiles path{from};
  while (from.X != to.X) path.push_back(from = {from.X + (to.X > from.X ? 1 : -1), from.Y});
  while (from.Y != to.Y) path.push_back(from = {from.X, from.Y + (to.Y > from.Y ? 1 : -1)});
  return path;
}

TileDistances PathFinder::GetLeapBfsDistances(const GameState& state, Position goal, int minRange, int maxRange,
                                              const TileSet* blocked) {
  maxRange = std::min(maxRange, 2 * maxBoardSide);  // no two tiles lie further apart
  TileDistances leaps;
  leaps.Set(goal, 0);
  Frontier frontier;
  frontier.Add(goal);
  while (!frontier.IsEmpty()) {
    Position tile = frontier.Take();
    int taken = tile == goal ? 0 : leaps[tile];
    for (int dx = -maxRange; dx <= maxRange; ++dx) {
      // The offsets form a diamond: with maxRange 2, dx 0 allows dy from -2 to 2, but dx 2 only 0.
      // Only the landing tile is tested, so a leap passes over blocked tiles.
      int height = maxRange - std::abs(dx);
      for (int dy = -height; dy <= height; ++dy) {
        Position next = tile + Position{dx, dy};
        if (std::abs(dx) + std::abs(dy) < minRange || next == goal || leaps.Has(next) || !IsOpen(state, next, blocked))
          continue;
        leaps.Set(next, taken + 1);
        frontier.Add(next);
      }
    }
  }
  return leaps;
}

}  // namespace core
