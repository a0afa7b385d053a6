#pragma once
// Lengths in tiles and circles on the ground, for the whole prototype.

#include "features/common.h"

namespace features {

struct SmallGameGrid {
  static constexpr float GroundSquash = 0.55f;  // the ground is seen at a slant

  static float TileSize();  // 1 without a map
  static float Tiles(float count) { return TileSize() * count; }
  static bool InGroundCircle(Vec2 center, Vec2 point, float radius);
};

// The prototype is flat: depths are kept and never read.
Vec2 GroundPlaceOf(Part part);
void PutOnGround(Part part, Vec2 place);

Vec2 HeadingOf(Vec2 offset);  // one unit long; east for next to nothing
float DegreesOf(Vec2 heading);

}  // namespace features
