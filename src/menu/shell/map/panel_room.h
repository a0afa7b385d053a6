#pragma once
// Where a building's panel may lie, in pixels.

#include <optional>
#include <vector>

#include "base/vector.h"

namespace menu {

class PanelRoom {
 public:
  void Reset(std::optional<base::Rect> screen);    // none: everything fits
  void Avoid(base::Rect zone, float maxCoverage);  // unless it is flat, or a larger part of the screen than that

  const std::optional<base::Rect>& Screen() const { return _screen; }
  float Penalty(base::Rect panel) const;  // 0 where it fits and covers nothing
  base::Vec2 WayInside(base::Rect panel) const;

 private:
  std::optional<base::Rect> _screen;
  std::vector<base::Rect> _zones;
};

}  // namespace menu
