/*
 * Places the invite window beside a button or a pixel and holds it inside its parent. Place()
 * brings the sizes up to date, then PlaceBeside() turns the pixel into the parent's coordinates
 * and clamps the result.
 */
#include "features/social/invitations/lobby_invite_view.h"

#include "engine/ui/canvas.h"
#include "engine/ui/layout.h"
#include "menu/shell/bars/topbar_controller.h"

namespace features {

void LobbyInviteView::Place(std::optional<Vec2> anchorScreen) {
  constexpr float topBarRoom = 80;
  if (!window) return;
  if (engine::Canvas* canvas = engine::CanvasOf(*this)) canvas->Fit();
  engine::RebuildLayouts(world());
  if (Object* button = menu::TopbarController::SocialAnchor(); IsActive(button)) {
    auto corners = button->transform().Corners();
    if (PlaceBeside((corners.front() + corners.back()) / 2, -1, 0)) return;
  }
  if (anchorScreen) PlaceBeside(*anchorScreen, 1, topBarRoom);
  else SetPosition(window, {});
}

bool LobbyInviteView::PlaceBeside(Vec2 pixel, float side, float topMargin) {
  constexpr float margin = 16;
  constexpr Vec2 middle{0.5f, 0.5f};
  Object& room = *window->Parent();
  std::optional<Vec2> at = engine::ScreenToLocal(room, pixel);
  if (!at) return false;
  engine::Transform& place = window->transform();
  Vec2 half = place.Size() / 2, free = room.transform().Size() / 2 - half;
  // `std::clamp` is undefined when low exceeds high, which happens once the window nearly fills
  // its parent.
  auto clamp = [](float value, float low, float high) { return value < low ? low : std::min(value, high); };
  place.SetAnchors(middle, middle);
  place.SetPivot(middle);
  // A parent 1000 high and a window of 400 leave 300 either way: over a pixel at 100 with a gap of
  // 24 the centre would be at 324, and a top margin of 80 holds it at 220.
  place.SetAnchoredPosition({clamp(at->x, margin - free.x, free.x - margin),
                             clamp(at->y + side * (anchorGap + half.y), margin - free.y, free.y - topMargin)});
  return true;
}

}  // namespace features
