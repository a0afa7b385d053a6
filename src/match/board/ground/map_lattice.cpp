/*
 * Turns tile coordinates into places and back. Both directions use the same offset, which brings
 * the board's middle near the origin; with a change on one side only, WorldToGrid would no longer
 * undo PositionOf.
 */
#include "match/board/ground/map_lattice.h"

#include <algorithm>

#include "base/maths.h"

namespace match {

using base::Vec2;

Vec2 MapLattice::Point(float x, float y) const {
  if (!map || !map->theme) return {x, y};
  return map->theme->gridOrigin + map->theme->cellStepX * x + map->theme->cellStepY * y;
}

// A themed board is centred on a whole tile.
Vec2 MapLattice::Centre() const {
  int x = Width() - 1, y = Height() - 1;
  // With 10 tiles across, the last index is 9: whole division gives tile 4 here, while a plain
  // board gets 4.5 below.
  if (map && map->theme) return Point(static_cast<float>(x / 2), static_cast<float>(y / 2));
  return {static_cast<float>(x) / 2, static_cast<float>(y) / 2};
}

Vec2 MapLattice::Offset() const { return map ? Centre() + CenterVisualOffset + framingShift : Vec2{}; }

Vec2 MapLattice::PositionOf(int x, int y) const {
  return Point(static_cast<float>(x), static_cast<float>(y)) - Offset();
}

core::Position MapLattice::WorldToGrid(Vec2 place) const {
  place += Offset();
  if (map && map->theme) return map->theme->WorldToGrid(place);
  return {base::Round(place.x), base::Round(place.y)};
}

base::Rect MapLattice::Bounds() const {
  int right = Width() - 1, top = Height() - 1;
  Vec2 low = PositionOf(0, 0), high = low;
  // A theme's steps may be slanted, so the extremes can lie at other corners than the first and
  // last.
  for (Vec2 corner : {PositionOf(right, 0), PositionOf(0, top), PositionOf(right, top)}) {
    low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
    high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

}  // namespace match
