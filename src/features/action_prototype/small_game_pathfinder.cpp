/*
 * Turns two places in the world into a list of waypoints over walkable tiles. FindPath first moves
 * a blocked end or start to a walkable cell near it, lets AStar link the two cells, puts the exact
 * end in place of the last tile's own place, and has SmoothPath drop the waypoints that a straight
 * walk can skip. The search keeps its state in local containers, so queries leave nothing behind
 * in the component.
 */
#include "features/action_prototype/small_game_pathfinder.h"

#include <map>

#include "base/maths.h"
#include "engine/objects/world.h"

namespace features {
namespace {

using Cell = SmallGamePathfinder::Cell;

constexpr float diagonalCost = 1.4142f;

// The cost of the way on an empty grid with diagonals: for 5 across and 2 up it is 7 - 0.5858 * 2
// = 5.8284, or three straight steps and two diagonal ones. It never exceeds the real cost by more
// than rounding, with or without diagonals, which A* needs to find the shortest way.
float Heuristic(Cell a, Cell b) {
  auto dx = static_cast<float>(std::abs(a.X - b.X)), dy = static_cast<float>(std::abs(a.Y - b.Y));
  return dx + dy + (diagonalCost - 2) * std::min(dx, dy);
}

// What the search knows of a cell. The start has no cameFrom, and that is what ends the loop in
// Reconstruct.
struct Reached {
  float cost = 0, estimate = 0;  // from the start; of the whole way
  std::optional<Cell> cameFrom;
  bool isClosed = false;
};
using ReachedCells =
    std::map<Cell, Reached, decltype([](Cell a, Cell b) { return std::pair(a.X, a.Y) < std::pair(b.X, b.Y); })>;

std::vector<Cell> Reconstruct(const ReachedCells& reached, Cell goal) {
  std::vector<Cell> cells;
  for (std::optional<Cell> at = goal; at; at = reached.at(*at).cameFrom) cells.push_back(*at);
  std::ranges::reverse(cells);
  return cells;
}

}  // namespace

void SmallGamePathfinder::Created() {
  if (!mapManager) mapManager = world().Find<match::MapManager>(engine::Inactive::Include);
}

bool SmallGamePathfinder::HasMap() const { return mapManager && mapManager->CurrentMap(); }
Cell SmallGamePathfinder::CellOf(Vec2 place) const { return mapManager->WorldToGrid(place); }
Vec2 SmallGamePathfinder::PlaceOf(Cell cell) const { return mapManager->GetTileWorldPosition(cell.X, cell.Y); }
bool SmallGamePathfinder::IsWalkable(Cell cell) const { return mapManager->IsWalkable(cell); }

std::optional<SmallGamePathfinder::Path> SmallGamePathfinder::FindPath(Vec2 worldStart, Vec2 worldEnd) const {
  if (!HasMap()) return std::nullopt;
  std::optional<Cell> end = CellOf(worldEnd);
  if (!IsWalkable(*end)) {
    // An end outside the map is first brought to its border, since the ring search reaches just
    // nearestWalkableRadius cells and could miss the map altogether.
    Cell onMap{std::clamp(end->X, 0, mapManager->Width() - 1), std::clamp(end->Y, 0, mapManager->Height() - 1)};
    end = FindNearestWalkable(onMap, worldEnd);
    if (!end) return Path();
    worldEnd = ClosestWalkablePointTowards(PlaceOf(*end), worldEnd);
  }
  std::optional<Cell> start = FindNearestWalkable(CellOf(worldStart), std::nullopt);
  if (!start) return Path();
  // Within one cell there is nothing to search. This also ensures at least two cells below, so the
  // path is not empty when back() is used.
  if (*start == *end) return Path{worldEnd};

  std::optional<std::vector<Cell>> cells = AStar(*start, *end);
  if (!cells) return Path();
  Path path;
  for (Cell cell : std::span(*cells).subspan(1)) path.push_back(PlaceOf(cell));
  path.back() = worldEnd;
  SmoothPath(worldStart, path);
  return path;
}

// Searches square rings outwards and stops at the first one with a walkable cell. Distance decides
// within that ring alone, measured from worldReference if given, else from the cell; on a tie the
// first one found stays.
std::optional<Cell> SmallGamePathfinder::FindNearestWalkable(Cell from, std::optional<Vec2> worldReference) const {
  if (IsWalkable(from)) return from;
  auto distanceOf = [&](Cell cell) {
    return worldReference ? (PlaceOf(cell) - *worldReference).Length()
                          : std::hypot(static_cast<float>(cell.X - from.X), static_cast<float>(cell.Y - from.Y));
  };
  for (int ring = 1; ring <= nearestWalkableRadius; ++ring) {
    std::optional<Cell> best;
    for (int dx = -ring; dx <= ring; ++dx)
      for (int dy = -ring; dy <= ring; ++dy) {
        Cell cell{from.X + dx, from.Y + dy};
        if (std::max(std::abs(dx), std::abs(dy)) != ring || !IsWalkable(cell)) continue;
        if (!best || distanceOf(cell) < distanceOf(*best)) best = cell;
      }
    if (best) return best;
  }
  return std::nullopt;
}

// Halves the way between a walkable and a blocked point: low moves up to walkable samples, high
// down to blocked ones. Twelve halvings narrow the edge to 1/4096 of the way, and backOff then
// keeps the result a little off that edge. The point safe is taken as walkable without a test.
Vec2 SmallGamePathfinder::ClosestWalkablePointTowards(Vec2 safe, Vec2 wanted) const {
  constexpr int halvings = 12;
  constexpr float backOff = 0.03f;
  if (IsWalkableAt(wanted)) return wanted;
  float low = 0, high = 1;
  for (int i = 0; i < halvings; ++i) {
    float middle = (low + high) / 2;
    (IsWalkableAt(base::Lerp(safe, wanted, middle)) ? low : high) = middle;
  }
  return base::Lerp(safe, wanted, low - backOff);
}

// Maps are small: the open cells are a plain list, whose order decides ties.
std::optional<std::vector<Cell>> SmallGamePathfinder::AStar(Cell start, Cell goal) const {
  ReachedCells reached{{start, {.estimate = Heuristic(start, goal)}}};
  std::vector<Cell> open{start};
  while (!open.empty()) {
    auto best = std::ranges::min_element(open, {}, [&reached](Cell cell) { return reached.at(cell).estimate; });
    Cell current = *best;
    if (current == goal) return Reconstruct(reached, goal);
    open.erase(best);
    reached.at(current).isClosed = true;
    for (auto [neighbour, step] : Neighbors(current)) {
      float cost = reached.at(current).cost + step;
      auto [known, isNew] = reached.try_emplace(neighbour);
      // A closed cell already has its cheapest way, and an open one is changed just for a cheaper
      // way. An open cell that improves is already in the list, so it is not added twice.
      if (!isNew && (known->second.isClosed || known->second.cost <= cost)) continue;
      known->second = {cost, cost + Heuristic(neighbour, goal), current};
      if (isNew) open.push_back(neighbour);
    }
  }
  return std::nullopt;
}

std::vector<std::pair<Cell, float>> SmallGamePathfinder::Neighbors(Cell cell) const {
  using Step = std::pair<int, int>;
  auto isFree = [&](int dx, int dy) { return IsWalkable({cell.X + dx, cell.Y + dy}); };
  std::vector<std::pair<Cell, float>> neighbours;
  for (auto [dx, dy] : {Step{0, 1}, {0, -1}, {1, 0}, {-1, 0}})
    if (isFree(dx, dy)) neighbours.push_back({{cell.X + dx, cell.Y + dy}, 1});
  if (!allowDiagonals) return neighbours;
  for (auto [dx, dy] : {Step{1, 1}, {-1, 1}, {1, -1}, {-1, -1}})  // no corner is cut
    if (isFree(dx, 0) && isFree(0, dy) && isFree(dx, dy))
      neighbours.push_back({{cell.X + dx, cell.Y + dy}, diagonalCost});
  return neighbours;
}

// From each anchor it takes the farthest waypoint in a clear line and makes that the next anchor.
// If the third of five is the farthest in sight, the first two are dropped and the search goes on
// from the third. The very next waypoint is accepted untested, so the loop moves on every time.
void SmallGamePathfinder::SmoothPath(Vec2 start, Path& waypoints) const {
  Path straight;
  Vec2 anchor = start;
  for (std::size_t next = 0; next < waypoints.size();) {
    std::size_t farthest = waypoints.size() - 1;
    while (farthest > next && !IsSegmentWalkable(anchor, waypoints[farthest])) --farthest;
    anchor = straight.emplace_back(waypoints[farthest]);
    next = farthest + 1;
  }
  waypoints = std::move(straight);
}

bool SmallGamePathfinder::IsSegmentWalkable(Vec2 a, Vec2 b) const {
  // A length of 1 with a step of 0.15 gives 7 steps, so 8 samples with both ends. The lower bounds
  // prevent a division by zero for a zero smoothingStep or for equal points.
  int steps = std::max(1, static_cast<int>(std::ceil((b - a).Length() / std::max(smoothingStep, 0.01f))));
  for (int k = 0; k <= steps; ++k)
    if (!IsWalkableAt(base::Lerp(a, b, static_cast<float>(k) / static_cast<float>(steps)))) return false;
  return true;
}

}  // namespace features
