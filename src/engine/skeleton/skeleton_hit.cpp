/*
 * Tests whether a world point lies on a visible picture of a skeleton. Covers brings the point
 * into the skeleton's units, undoing the canvas scale and the flips, and IsOnPicture brings it
 * from there into each sprite's own pixels.
 */
#include "engine/skeleton/skeleton_hit.h"

#include <algorithm>

#include "engine/graphics/sprite.h"
#include "engine/objects/transform.h"

namespace engine {
namespace {

bool IsOnPicture(const Sprite& sprite, const Skeleton::Corners& corners, Vec2 point) {
  auto [origin, up, opposite, across] = corners;
  Vec2 x = across - origin, y = up - origin;
  Vec2 at = base::Affine{x.x, x.y, y.x, y.y, origin.x, origin.y}.Inverse().Apply(point) * sprite.size;
  Vec2 fromMiddle = at - sprite.offset - sprite.pixels.Size() / 2;  // packing cut off the empty rim
  // A rounded rectangle: the middle of an edge gives exactly 1, a corner gives 2 and is outside.
  // Going 80% of the way out on both axes gives about 0.82, still inside.
  return std::pow(2 * fromMiddle.x / sprite.pixels.width, 4.0f) +
             std::pow(2 * fromMiddle.y / sprite.pixels.height, 4.0f) <=
         1;
}

}  // namespace

bool Covers(SkeletonGraphic& graphic, Vec2 worldPoint) {
  const Skeleton* pose = graphic.Pose();
  if (!pose) return false;
  Vec2 point = graphic.transform().ToWorld().Flat().Inverse().Apply(worldPoint);
  if (graphic.transform().IsRectangle()) point = point / skeletonPixelsPerUnit;
  if (graphic.flipX) point.x = -point.x;
  if (graphic.flipY) point.y = -point.y;
  return std::ranges::any_of(pose->Slots(), [&](const Slot& slot) {
    return IsVisible(slot) && slot.attachment->sprite &&
           IsOnPicture(*slot.attachment->sprite, pose->CornersOf(slot), point);
  });
}

}  // namespace engine
