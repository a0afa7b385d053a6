/*
 * Looks for a camera position and zoom at which the platform lies in the free band of the screen,
 * with its diamond clear of the obstacles. Fit tries shots from near to far, holds them to the
 * room with InsideRoom, projects the platform with ScreenRect and judges the overlap with the
 * diamond tests. World units and pixels meet in ScreenRect and at the start of Fit.
 */
#include "features/throne_room/view/platform_framing.h"

#include <algorithm>
#include <limits>

#include "base/maths.h"

namespace features {
namespace {

using base::Rect, base::Vec2;

bool LiesIn(Rect inner, Rect outer) {
  return inner.x >= outer.x && inner.Right() <= outer.Right() && inner.y >= outer.y && inner.Top() <= outer.Top();
}

bool Overlap(Rect a, Rect b) { return a.x < b.Right() && b.x < a.Right() && a.y < b.Top() && b.y < a.Top(); }

}  // namespace

float PlatformFraming::ClampCenter(float center, float half, float min, float max) {
  // A view wider than the room is centred on it, as no place would hide both walls. In a room from
  // 0 to 10, a half of 3 turns a centre of 9 into 7, and a half of 6 gives 5.
  return max - min <= 2 * half ? (min + max) / 2 : base::Clamp(center, min + half, max - half);
}

Vec2 PlatformFraming::InsideRoom(Shot shot) const {
  if (!room) return shot.position;
  Vec2 half = HalfView(shot.zoom);
  return {ClampCenter(shot.position.x, half.x, room->x, room->Right()),
          ClampCenter(shot.position.y, half.y, room->y, room->Top())};
}

Rect PlatformFraming::ScreenRect(Rect bounds, Shot shot) const {
  // With half a view of 10 units on a screen 1000 wide, a unit is 50 pixels, and a point 2 units
  // right of the camera lands at 600.
  Vec2 half = HalfView(shot.zoom), pixelsPerUnit{screen.x / (2 * half.x), screen.y / (2 * half.y)};
  Vec2 min = screen / 2 + (bounds.Min() - shot.position) * pixelsPerUnit, size = bounds.Size() * pixelsPerUnit;
  return {min.x, min.y, size.x, size.y};
}

int PlatformFraming::DiamondHitCount(Rect obstacle, Rect rect) {
  if (rect.width <= 0 || rect.height <= 0) return 0;
  int count = 0;
  // Samples 9 by 9 points of the obstacle, edges included. In a rectangle of 100 by 50, a point 25
  // and 10 off the centre gives 0.5 + 0.4 and counts; 40 and 10 gives 1.2 and does not.
  for (float column = 0; column <= 8; ++column)
    for (float row = 0; row <= 8; ++row) {
      Vec2 way = obstacle.Min() + obstacle.Size() * Vec2{column, row} / 8 - rect.Center();
      count += std::abs(way.x) / (rect.width / 2) + std::abs(way.y) / (rect.height / 2) <= 1;
    }
  return count;
}

bool PlatformFraming::DiamondHits(Rect obstacle, Rect rect) {
  if (rect.width <= 0 || rect.height <= 0) return false;
  Vec2 middle = rect.Center();
  Vec2 tips[] = {{middle.x, rect.Top()}, {middle.x, rect.y}, {rect.x, middle.y}, {rect.Right(), middle.y}};
  // A tip of the diamond can reach into an obstacle between two sampled points, so the tips are
  // tested too.
  return DiamondHitCount(obstacle, rect) > 0 ||
         std::ranges::any_of(tips, [&](Vec2 tip) { return obstacle.Contains(tip); });
}

// From as near as the band allows to as far as the room does, each time further and further to either side.
PlatformFraming::Shot PlatformFraming::Fit(Rect platform, float margin, const ThroneFreeArea& free) const {
  constexpr int candidates = 61;
  Vec2 middle = platform.Center(), size = platform.Size() * (1 + 2 * margin);
  Rect padded{middle.x - size.x / 2, middle.y - size.y / 2, size.x, size.y};
  Vec2 perPixel{2 / screen.x, 2 / screen.y};  // in halves of the screen
  // The band's size in world units at zoom 1, and its middle as seen from the screen's centre,
  // from -1 to 1.
  Vec2 band = free.band.Size() * perPixel * HalfView(1), bandMiddle = free.band.Center() * perPixel - Vec2{1, 1};

  // The answer if no shot fits the band: furthest out, with the platform at the band's middle
  // height.
  Shot best{{middle.x, middle.y - bandMiddle.y * maxZoom * baseSize}, maxZoom};
  int fewestHits = std::numeric_limits<int>::max();
  for (float zoom = base::Clamp(std::max(size.x / band.x, size.y / band.y), 0.5f, maxZoom);;
       zoom = std::min(maxZoom, zoom * 1.03f)) {
    Vec2 centred = middle - bandMiddle * HalfView(zoom);
    for (int k = 0; k < candidates; ++k) {
      // Runs 0, -1, 1, -2, 2 and so on to 30 either way, so the least shift is tried first.
      auto steps = static_cast<float>(k % 2 ? -(k + 1) / 2 : k / 2);
      Shot shot{InsideRoom({centred + Vec2{steps * 0.04f * HalfView(zoom).x, 0}, zoom}), zoom};
      Rect seen = ScreenRect(padded, shot);
      // Tested after InsideRoom, which may have pushed the platform out of the band.
      if (!LiesIn(seen, free.band)) continue;

      int hits = 0;
      bool isClear = true;
      for (Rect obstacle : free.obstacles) {
        if (!Overlap(obstacle, seen)) continue;
        hits += DiamondHitCount(obstacle, seen);
        isClear &= !DiamondHits(obstacle, seen);
      }
      if (isClear) return shot;
      // On a tie the earlier shot stays, which is the nearer or less shifted one.
      if (hits < fewestHits) best = shot;
      fewestHits = std::min(hits, fewestHits);
    }
    if (zoom >= maxZoom) return best;
  }
}

}  // namespace features
