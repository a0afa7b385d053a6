#pragma once
// Where the parts of the page lie, seen from one another.

#include "engine/graphics/screen.h"
#include "engine/ui/canvas.h"
#include "features/common.h"

namespace features {

inline Rect RectOfPixels(Vec2 low, Vec2 high, const Object& space) {
  low = space.transform().FromWorld(low).Flat();
  high = space.transform().FromWorld(high).Flat();
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

inline Rect RectIn(const Object& part, const Object& space) {
  std::array<Vec2, 4> corners = part.transform().Corners();
  return RectOfPixels(corners[0], corners[2], space);
}

// What notches and round corners take of each side of the screen, in the units of the part's canvas.
inline engine::Edges UnsafeRim(Part part) {
  engine::Canvas* canvas = engine::CanvasOf(part);
  if (!canvas) return {};
  const engine::Screen& screen = engine::CurrentScreen();
  auto units = [scale = std::max(std::abs(part->transform().Scale().x), 0.01f)](float pixels) {
    return std::max(pixels, 0.0f) / scale;
  };
  return {units(screen.safeArea.x), units(screen.safeArea.y), units(screen.size.x - screen.safeArea.Right()),
          units(screen.size.y - screen.safeArea.Top())};
}

}  // namespace features
