/*
 * Turns lengths in tiles into world lengths by measuring the current map, tests circles as the
 * slanted ground shows them, and converts places, headings and degrees.
 */
#include "features/action_prototype/small_game_grid.h"

#include <numbers>

#include "engine/objects/world.h"
#include "match/board/ground/map_manager.h"

namespace features {

float SmallGameGrid::TileSize() {
  // Only a real measurement is kept; the 1 given without a map is not, so later calls try again.
  static float measured = -1;
  if (measured > 0) return measured;
  const auto* map = engine::World::Current().Find<match::MapManager>();
  if (!map || !map->CurrentMap()) return 1;
  float size = (map->GetTileWorldPosition(1, 0) - map->GetTileWorldPosition(0, 0)).Length();
  return size > 0.01f ? measured = size : 1;
}

bool SmallGameGrid::InGroundCircle(Vec2 center, Vec2 point, float radius) {
  if (radius <= 0) return false;
  // At radius 1, a point 0.6 to the side is inside, but one 0.6 above is outside.
  float x = (point.x - center.x) / radius, y = (point.y - center.y) / (radius * GroundSquash);
  return x * x + y * y <= 1;
}

Vec2 GroundPlaceOf(Part part) { return part ? part->transform().Position().Flat() : Vec2{}; }

void PutOnGround(Part part, Vec2 place) {
  if (part) part->transform().SetPosition({place, part->transform().Position().z});
}

Vec2 HeadingOf(Vec2 offset) { return offset.Length() < 0.01f ? Vec2{1, 0} : offset / offset.Length(); }

float DegreesOf(Vec2 heading) { return std::atan2(heading.y, heading.x) * 180 / std::numbers::pi_v<float>; }

}  // namespace features
