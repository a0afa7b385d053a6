/*
 * Turns the device's safe area into insets, first in pixels and then in layout units, and fits
 * zoomed rectangles between them.
 */
#include "ui/phone/screen_edges.h"

#include <algorithm>

#include "content/device/device_platform.h"
#include "engine/objects/object.h"

namespace ui {

using base::Vec2, content::DevicePlatform, engine::Edges;

Vec2 ScreenSize() {
  return {static_cast<float>(DevicePlatform::ScreenWidth()), static_cast<float>(DevicePlatform::ScreenHeight())};
}

Edges UnsafePixels() {
  base::Rect safe = DevicePlatform::SafeArea();
  return {safe.x, safe.y, ScreenSize().x - safe.Right(), ScreenSize().y - safe.Top()};
}

Edges UnsafeEdges(Vec2 area) {
  // An area 540 wide on 1080 pixels has 0.5 units per pixel, so a notch of 90 pixels takes 45.
  Vec2 unit{area.x / std::max(ScreenSize().x, 1.0f), area.y / std::max(ScreenSize().y, 1.0f)};
  Edges pixels = UnsafePixels();
  return {pixels.left * unit.x, pixels.bottom * unit.y, pixels.right * unit.x, pixels.top * unit.y};
}

Vec2 ParentSize(const engine::Component& component) {
  const engine::Object* parent = component.object().Parent();
  return parent && parent->transform().IsRectangle() ? parent->transform().Size() : Vec2{};
}

bool HasMoved(Vec2 a, Vec2 b) {
  Vec2 way = a - b;
  return way.x * way.x + way.y * way.y >= 1e-10f;
}

void FillZoomed(engine::Transform& place, Vec2 parent, const Edges& inset, float zoom) {
  constexpr Vec2 middle{0.5f, 0.5f};
  place.SetAnchors(middle, middle);
  place.SetPivot(middle);
  // The scale set below multiplies this again: 1000 less insets of 100 at zoom 2 gives 450, shown
  // as 900.
  place.SetSizeDelta((parent - Vec2{inset.Width(), inset.Height()}) / zoom);
  // Insets of 80 left and 20 right move the middle 30 to the right.
  place.SetAnchoredPosition(Vec2{inset.left - inset.right, inset.bottom - inset.top} / 2);
  place.SetLocalScale({zoom, zoom, 1});
}

}  // namespace ui
