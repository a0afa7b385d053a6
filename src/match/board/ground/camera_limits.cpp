#include "match/board/ground/camera_limits.h"

#include "base/maths.h"

namespace match {
namespace {

// A map that is smaller than the view may drift a quarter of its size from the middle.
float ClampToMap(float at, float low, float length, float half) {
  float middle = low + length / 2, drift = length / 4;
  if (2 * half < length) return base::Clamp(at, low + half, low + length - half);
  return base::Clamp(at, middle - drift, middle + drift);
}

}  // namespace

CameraView CameraLimits::Clamp(CameraView view, float aspect) const {
  if (room) view.size = std::min({view.size, room->height / 2, room->width / 2 / aspect});
  if (!map) return view;
  Vec2 half{view.size * aspect, view.size};
  view.center.x = ClampToMap(view.center.x, map->x, map->width, half.x);
  view.center.y = ClampToMap(view.center.y, map->y, map->height, half.y);
  if (!room) return view;
  view.center.x = base::Clamp(view.center.x, room->x + half.x, room->Right() - half.x);
  view.center.y = base::Clamp(view.center.y, room->y + half.y, room->Top() - half.y);
  return view;
}

}  // namespace match
