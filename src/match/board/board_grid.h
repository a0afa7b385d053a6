#pragma once
// Where the tiles of a board lie in the world, and which order everything on them takes.

#include "match/board/board_look.h"

namespace match {

class BoardGrid {
 public:
  explicit BoardGrid(const BoardLook& look) : _look(look) {}

  Vec3 GridToWorld(Position tile) const;
  Position WorldToGrid(Vec3 place) const;
  Vec2 GetTileDiamondSize() const;  // both diagonals of a tile

  // A pawn's body takes this order. Its ring lies below, its badges and its name far above.
  int GetPawnSortingOrder(Position tile) const;
  int GetTileSortingOrder(Position tile) const;
  Name GetTileSortingLayerName() const;

  int Width() const;
  int Height() const;
  bool IsWalkable(Position tile) const;

 private:
  const MapManager* Map() const;  // none without a map in force
  const BoardLook& _look;
};

}  // namespace match
