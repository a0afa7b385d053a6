/*
 * Works out in pixels where elements are and how much of them can be seen. IsSeen joins the parts:
 * SeenPart cuts an element's pixels by the clips above it, the screen cuts what is left, and
 * Opacity decides whether that is more than a hint. A Rect may come out with negative sides when
 * nothing is left, so compare both sides instead of an area.
 */
#include "ui/notice/on_screen.h"

#include <algorithm>

#include "engine/graphics/camera.h"
#include "engine/graphics/graphic.h"
#include "engine/ui/clip.h"
#include "engine/ui/group.h"
#include "ui/phone/screen_edges.h"

namespace ui {

using base::Rect, base::Vec2, engine::Object;

Rect Around(const Rect& a, const Rect& b) {
  float left = std::min(a.x, b.x), bottom = std::min(a.y, b.y);
  return {left, bottom, std::max(a.Right(), b.Right()) - left, std::max(a.Top(), b.Top()) - bottom};
}

Rect Common(const Rect& a, const Rect& b) {
  float left = std::max(a.x, b.x), bottom = std::max(a.y, b.y);
  // Spans from 0 to 10 and from 15 to 20 give left 15 and width 10 - 15 = -5.
  return {left, bottom, std::min(a.Right(), b.Right()) - left, std::min(a.Top(), b.Top()) - bottom};
}

bool Meet(const Rect& a, const Rect& b) {
  Rect common = Common(a, b);
  // Rectangles that only touch have a side of 0 in common and don't meet.
  return common.width > 0 && common.height > 0;
}

Rect OnScreen(const Object& rectangle) {
  return engine::BoundsOf(rectangle.transform().Rect(), rectangle.transform().ToWorld().Flat());
}

Rect OnScreen(engine::Graphic& inWorld, const engine::Camera& camera) {
  Rect bounds = inWorld.WorldBounds();
  Vec2 low = camera.WorldToScreen(bounds.Min()), high = camera.WorldToScreen(bounds.Min() + bounds.Size());
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

Rect SeenPart(const Object& object, Rect pixels) {
  for (const Object* at = object.Parent(); at; at = at->Parent())
    if (auto* clip = at->Get<engine::Clip>(); clip && clip->IsOn()) {
      Vec2 unit = at->transform().Scale().Flat();
      const engine::Edges &padding = clip->padding, &soft = clip->softness;
      // Padding and softness are in the clip's own units, so its scale turns them into pixels.
      engine::Edges cut{(padding.left + soft.left) * unit.x, (padding.bottom + soft.bottom) * unit.y,
                        (padding.right + soft.right) * unit.x, (padding.top + soft.top) * unit.y};
      pixels = Common(pixels, cut.Inside(OnScreen(*at)));
    }
  return pixels;
}

float Opacity(const Object& object) {
  float alpha = 1;
  for (const Object* at = &object; at; at = at->Parent())
    if (auto* group = at->Get<engine::Group>()) {
      alpha *= group->alpha;
      // This group's own alpha still counts, but nothing above it does.
      if (group->isAlone) break;
    }
  return alpha;
}

bool IsSeen(const Object& object, const Rect& pixels) {
  constexpr float hint = 0.25f;
  Rect seen = Common(SeenPart(object, pixels), {0, 0, ScreenSize().x, ScreenSize().y});
  // Each side counts by itself: 60% of the width and 60% of the height pass, though that is only
  // 36% of the area.
  return seen.width > pixels.width / 2 && seen.height > pixels.height / 2 && Opacity(object) > hint;
}

}  // namespace ui
