#pragma once
// Where the camera of a phone stands so that the room's floor is seen between the menu's bars. The floor is seen at a
// slant: what counts of its rectangle is the diamond inside.

#include <optional>
#include <vector>

#include "base/vector.h"

namespace features {

// In pixels.
struct ThroneFreeArea {
  base::Rect band;
  std::vector<base::Rect> obstacles;
};

struct PlatformFraming {
  struct Shot {
    base::Vec2 position;
    float zoom = 1;
  };

  base::Vec2 screen{1, 1};
  float aspect = 1, baseSize = 5, maxZoom = 1;
  std::optional<base::Rect> room;

  static float ClampCenter(float center, float half, float min, float max);
  static int DiamondHitCount(base::Rect obstacle, base::Rect rect);
  static bool DiamondHits(base::Rect obstacle, base::Rect rect);

  base::Vec2 InsideRoom(Shot shot) const;  // its position, moved until nothing beyond the room is seen
  base::Rect ScreenRect(base::Rect bounds, Shot shot) const;
  Shot Fit(base::Rect platform, float margin, const ThroneFreeArea& free) const;

 private:
  base::Vec2 HalfView(float zoom) const { return base::Vec2{aspect, 1} * baseSize * zoom; }
};

}  // namespace features
