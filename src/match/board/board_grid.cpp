/*
 * Answers where tiles lie and in which order things draw, either from the map in force or from the
 * plain square cells of `BoardLook`. The look is read at every call, so a map set later counts at
 * once.
 */
#include "match/board/board_grid.h"

#include "match/board/ground/map_manager.h"

namespace match {
namespace {

constexpr int pawnOrder = 1000;  // above all tiles and what is marked on them

}  // namespace

const MapManager* BoardGrid::Map() const {
  return _look.mapManager && _look.mapManager->CurrentMap() ? _look.mapManager.Get() : nullptr;
}

Vec3 BoardGrid::GridToWorld(Position tile) const {
  if (const MapManager* map = Map())
    return map->transform().ToWorld(Vec3(map->GetTileWorldPosition(tile.X, tile.Y))) +
           Vec3(map->GetTileContentOffset(tile.X, tile.Y));
  // The half leads to the middle of a cell: index 3 with size 1 gives 3.5, before the offset.
  auto middle = [this](int index) { return (static_cast<float>(index) + 0.5f) * _look.cellSize; };
  return _look.gridOffset + Vec3(middle(tile.X), middle(tile.Y));
}

Position BoardGrid::WorldToGrid(Vec3 place) const {
  if (const MapManager* map = Map()) return map->WorldToGrid(map->transform().FromWorld(place).Flat());
  Vec3 inside = (place - _look.gridOffset) * (1 / _look.cellSize);
  // Floor, not a bare cast: -0.2 must give -1, off the board, and not tile 0. Nothing is clamped.
  return {static_cast<int>(std::floor(inside.x)), static_cast<int>(std::floor(inside.y))};
}

Vec2 BoardGrid::GetTileDiamondSize() const {
  if (!Map()) return {_look.cellSize, _look.cellSize};
  Vec2 origin = GridToWorld({0, 0}).Flat(), a = GridToWorld({1, 0}).Flat() - origin,
       b = GridToWorld({0, 1}).Flat() - origin;
  // For steps a = (1, 0.5) and b = (-1, 0.5) this gives 2 wide and 1 high.
  return {std::max(std::abs(a.x + b.x), std::abs(b.x - a.x)), std::max(std::abs(a.y + b.y), std::abs(b.y - a.y))};
}

int BoardGrid::GetPawnSortingOrder(Position tile) const {
  return Map() ? pawnOrder + Map()->GetSortingOrderForPosition(tile.X, tile.Y) : pawnOrder;
}

int BoardGrid::GetTileSortingOrder(Position tile) const {
  return Map() ? Map()->GetTileSortingOrder(tile.X, tile.Y) : 0;
}

Name BoardGrid::GetTileSortingLayerName() const {
  return _look.mapManager ? _look.mapManager->sortingLayerName : Name("Default");
}

// These three ask for the manager alone, not for a current map.
int BoardGrid::Width() const { return _look.mapManager ? _look.mapManager->Width() : 10; }
int BoardGrid::Height() const { return _look.mapManager ? _look.mapManager->Height() : 10; }
bool BoardGrid::IsWalkable(Position tile) const { return !_look.mapManager || _look.mapManager->IsWalkable(tile); }

}  // namespace match
