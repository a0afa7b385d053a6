#pragma once
// Where the tiles of a map lie, in the space of whatever shows them, and which of them stand in front.

#include "content/maps/map_data.h"

namespace match {

struct MapLattice {
  const content::MapData* map = nullptr;  // none: 10 x 10 tiles, a unit apart
  base::Vec2 framingShift;                // brings the playable part of a small puzzle into the middle

  // The middle of the board lies this far below its centre, where the tiles' upper faces are.
  static constexpr base::Vec2 CenterVisualOffset{0, 0.525f};

  int Width() const { return map ? map->width : 10; }
  int Height() const { return map ? map->height : 10; }

  base::Vec2 PositionOf(int x, int y) const;
  core::Position WorldToGrid(base::Vec2 place) const;
  base::Rect Bounds() const;  // of the middles of all tiles

  // Rows further down stand in front, and within a row those further right. Two orders between neighbours are free.
  int OrderOf(int x, int y) const { return 3 * (x + Width() * (Height() - y)); }

  // On the theme's own lattice, between tiles too.
  base::Vec2 Point(float x, float y) const;
  base::Vec2 Centre() const;

 private:
  base::Vec2 Offset() const;
};

}  // namespace match
