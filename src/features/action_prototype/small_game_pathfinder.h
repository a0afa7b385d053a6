#pragma once
// Ways over the walkable tiles: A* from tile to tile, then pulled straight.

#include "features/common.h"
#include "match/board/ground/map_manager.h"

namespace features {

class SmallGamePathfinder : public Component {
 public:
  using Cell = core::Position;
  using Path = std::vector<Vec2>;  // without the place where it begins

  Ref<match::MapManager> mapManager;  // none: the first of the scene
  bool allowDiagonals = true;
  float smoothingStep = 0.15f;
  std::int32_t nearestWalkableRadius = 6;
  FIELDS(SmallGamePathfinder, (mapManager, MayMiss), allowDiagonals, smoothingStep, nearestWalkableRadius)

  void Created() override;

  bool HasMap() const;
  std::optional<Path> FindPath(Vec2 worldStart, Vec2 worldEnd) const;  // none without a map, empty without a way

  // These need a map.
  Cell CellOf(Vec2 place) const;
  bool IsWalkable(Cell cell) const;
  bool IsWalkableAt(Vec2 place) const { return IsWalkable(CellOf(place)); }
  std::optional<Cell> FindNearestWalkable(Cell from, std::optional<Vec2> worldReference) const;
  Vec2 ClosestWalkablePointTowards(Vec2 safe, Vec2 wanted) const;
  std::optional<std::vector<Cell>> AStar(Cell start, Cell goal) const;
  bool IsSegmentWalkable(Vec2 a, Vec2 b) const;

 private:
  Vec2 PlaceOf(Cell cell) const;
  std::vector<std::pair<Cell, float>> Neighbors(Cell cell) const;  // with the cost of the step
  void SmoothPath(Vec2 start, Path& waypoints) const;
};

}  // namespace features
