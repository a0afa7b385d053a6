/*
 * Estimates a room's walls from the world bounds of its sprites. Bounds are grouped by sprite;
 * those of sprites that appear once are joined into a first box, which the tiled ones can then
 * only cut down. There is no result without a single sprite, or when a cut leaves no overlap.
 */
#include "match/board/ground/room_box.h"

#include <algorithm>

#include "base/containers.h"
#include "engine/graphics/sprite_renderer.h"

namespace match {
namespace {

using base::Rect;
using Boxes = std::vector<Rect>;

Rect FromCorners(Vec2 low, Vec2 high) { return {low.x, low.y, high.x - low.x, high.y - low.y}; }

Rect Union(const Rect& a, const Rect& b) {
  return FromCorners({std::min(a.x, b.x), std::min(a.y, b.y)}, {std::max(a.Right(), b.Right()), std::max(a.Top(), b.Top())});
}

Rect Intersection(const Rect& a, const Rect& b) {  // sizes below 0 where they don't meet
  return FromCorners({std::max(a.x, b.x), std::max(a.y, b.y)}, {std::min(a.Right(), b.Right()), std::min(a.Top(), b.Top())});
}

bool Holds(const Rect& box, Vec2 point) {  // edges included
  return point.x >= box.x && point.x <= box.Right() && point.y >= box.y && point.y <= box.Top();
}

// One neighbouring pair is enough. Copies 4 wide whose centres are 4.05 apart still touch, as the
// slack is 0.08; at 4.1 they don't. The first copy's size stands for both.
bool LieEdgeToEdge(const Boxes& copies) {
  constexpr float tolerance = 0.02f;
  for (std::size_t i = 0; i < copies.size(); ++i)
    for (std::size_t j = i + 1; j < copies.size(); ++j) {
      Vec2 gap = copies[i].Center() - copies[j].Center();
      float across = std::abs(gap.x), up = std::abs(gap.y), width = copies[i].width, height = copies[i].height;
      if (std::abs(across - width) < tolerance * width && up < tolerance * height) return true;
      if (std::abs(up - height) < tolerance * height && across < tolerance * width) return true;
    }
  return false;
}

}  // namespace

std::optional<Rect> FindRoomBox(const Object& scenery, Vec2 middle) {
  base::OrderedMap<Boxes, std::uint64_t> boxesOfSprite;
  for (engine::SpriteRenderer* renderer : scenery.AllInChildren<engine::SpriteRenderer>())
    if (renderer->IsOn() && renderer->sprite) boxesOfSprite[renderer->sprite.Id()].push_back(renderer->WorldBounds());

  std::optional<Rect> room;
  for (const auto& [sprite, boxes] : boxesOfSprite)
    if (boxes.size() == 1) room = room ? Union(*room, boxes[0]) : boxes[0];
  if (!room) return std::nullopt;
  for (const auto& [sprite, boxes] : boxesOfSprite) {
    // Copies that stand apart, such as two equal chairs, neither widen the room nor cut it.
    if (boxes.size() < 2 || !LieEdgeToEdge(boxes)) continue;
    auto around = std::ranges::find_if(boxes, [middle](const Rect& box) { return Holds(box, middle); });
    // Where no copy holds the middle, the room stays as it is.
    if (around != boxes.end()) room = Intersection(*room, *around);
    if (room->width < 0 || room->height < 0) return std::nullopt;
  }
  return room;
}

}  // namespace match
