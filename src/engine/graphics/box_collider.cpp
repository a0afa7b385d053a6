/*
 * Finds the boxes under a point of the world and sorts them topmost first. The point is taken back
 * into each object's own space, so turned and mirrored boxes need no case of their own.
 */
#include "engine/graphics/box_collider.h"

#include <algorithm>

#include "engine/graphics/painter.h"
#include "engine/objects/listing.h"

namespace engine {
namespace {

Rect Box(const BoxCollider& collider) {
  Vec2 size = collider.size;
  return {collider.offset.x - size.x / 2, collider.offset.y - size.y / 2, size.x, size.y};
}

}  // namespace

bool BoxCollider::Contains(Vec2 worldPoint) const {
  Affine toWorld = transform().ToWorld().Flat();
  // An object scaled to nothing has no inverse, so it contains no point.
  return toWorld.Determinant() != 0 && Box(*this).Contains(toWorld.Inverse().Apply(worldPoint));
}

Rect BoxCollider::WorldBounds() const { return BoundsOf(Box(*this), transform().ToWorld().Flat()); }

void FindColliders(World& world, Vec2 worldPoint, std::vector<BoxCollider*>& found) {
  found.clear();
  for (BoxCollider* collider : world.System<Listing<BoxCollider>>().All())
    if (collider->Contains(worldPoint)) found.push_back(collider);
  if (found.size() < 2) return;
  auto drawn = world.System<Painter>().BackToFront();
  auto height = [&](const BoxCollider* collider) {
    // An object without a graphic goes below all others: with three drawn, the search ends at 3,
    // and 3 - 4 is -1, while the rearmost graphic is 0.
    const Graphic* shown = collider->object().InChildren<Graphic>();
    return std::ranges::find(drawn, shown) - drawn.begin() -
           (shown ? 0 : static_cast<std::ptrdiff_t>(drawn.size()) + 1);
  };
  std::ranges::stable_sort(found, std::greater(), height);
}

}  // namespace engine
