/*
 * Places a tooltip next to a single point of the screen, on the side that faces the middle, and
 * then pushes it back inside the screen. The pivot is put on the edge nearest to the anchor, so
 * the margin holds whatever the tooltip's size.
 */
#include "ui/tooltip/tooltip_placement.h"

#include "engine/graphics/screen.h"
#include "engine/ui/layout.h"

namespace ui {
namespace {

// Whether the anchor lies more to the side than the screen's corners do.
bool IsAtSide(base::Vec2 fromMiddle, base::Vec2 screen) {
  float x = std::abs(fromMiddle.x), y = std::abs(fromMiddle.y);
  return y < 1 || x * screen.y > y * screen.x;
}

}  // namespace

TooltipSide PlaceTooltip(engine::Object& tooltip, base::Vec3 anchor, float margin, bool forceAbove) {
  RebuildLayout(tooltip);
  // On 1280 by 720 an anchor at (200, 300) lies (-440, -60) from the middle. As 440 * 720 exceeds
  // 60 * 1280 it is at the side, and with a margin of 10 the tooltip's left edge comes to 210.
  base::Vec2 screen = engine::CurrentScreen().size, fromMiddle = anchor.Flat() - screen / 2;
  TooltipSide side = TooltipSide::Beside;
  base::Vec2 pivot, way;
  if (forceAbove || (!IsAtSide(fromMiddle, screen) && fromMiddle.y < 0)) {
    side = TooltipSide::Above;
    pivot = {0.5f, 0};
    way = {0, margin};
  } else if (IsAtSide(fromMiddle, screen)) {
    bool isRight = fromMiddle.x < 0;
    pivot = {isRight ? 0.0f : 1.0f, 0.5f};
    way = {isRight ? margin : -margin, 0};
  } else {
    side = TooltipSide::Below;
    pivot = {0.5f, 1};
    way = {0, -margin};
  }
  tooltip.transform().SetPivot(pivot);
  tooltip.transform().SetPosition(anchor + base::Vec3(way));
  KeepOnScreen(tooltip);
  return side;
}

void KeepOnScreen(engine::Object& tooltip) {
  auto corners = tooltip.transform().Corners();
  base::Vec2 low = corners[0], high = corners[2], screen = engine::CurrentScreen().size;
  // At most one term per axis counts while the tooltip fits the screen.
  base::Vec2 back{-std::min(low.x, 0.0f) - std::max(high.x - screen.x, 0.0f),
                  -std::min(low.y, 0.0f) - std::max(high.y - screen.y, 0.0f)};
  tooltip.transform().SetPosition(tooltip.transform().Position() + base::Vec3(back));
}

}  // namespace ui
