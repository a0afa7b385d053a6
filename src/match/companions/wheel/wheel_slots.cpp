/*
 * Turns points into angles and angles into slots, in degrees counterclockwise from the right, so
 * that directions a full turn apart count as equal.
 */
#include "match/companions/wheel/wheel_slots.h"

#include <numbers>

#include "base/maths.h"

namespace match {

float AngleOf(Vec2 point) { return std::atan2(point.y, point.x) * 180 / std::numbers::pi_v<float>; }
// From 150 to slot 5, at -210, the difference of -360 wraps to 0: the same direction.
float AngleBetween(float from, float to) { return base::Repeat(to - from + 180, 360.0f) - 180; }

int NearestSlot(unsigned filled, float angle) {
  auto distance = [angle](int slot) { return std::abs(AngleBetween(angle, SlotAngle(slot))); };
  int nearest = -1;
  for (int slot = 0; filled; ++slot, filled >>= 1)
    if (filled & 1 && (nearest < 0 || distance(slot) < distance(nearest))) nearest = slot;
  return nearest;
}

}  // namespace match
