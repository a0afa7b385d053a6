/*
 * Gives the phone layout its measures and scalings: the margins that controls keep, the rectangle
 * of an element not scaled to nothing, and zooms that set or multiply a scale.
 */
#include "menu/shell/phone/phone_canvas.h"

#include <algorithm>

#include "ui/phone/screen_edges.h"

namespace menu {

engine::Edges PhoneCanvas::Unsafe() const { return ui::UnsafeEdges(Bounds().Size()); }

engine::Edges PhoneCanvas::Insets() const {
  constexpr float leastBottom = 40;
  engine::Edges unsafe = Unsafe();
  // With the default minimum of 10 for the bottom, leastBottom decides: 40, unless the unsafe edge
  // is larger.
  return {.left = std::max(unsafe.left, cfg.minSafeInset.x),
          .bottom = std::max({unsafe.bottom, cfg.minSafeInset.z, leastBottom}),
          .right = std::max(unsafe.right, cfg.minSafeInset.y)};
}

std::optional<Rect> PhoneCanvas::SeenRect(Part element) const {
  return element && element->transform().Scale().x != 0 ? RectOf(element) : std::nullopt;
}

bool IsZeroScaled(const Object& element) { return std::abs(element.transform().LocalScale().x) < 1e-5f; }

void Zoom(Part element, float zoom) {
  if (element) element->transform().SetLocalScale({zoom, zoom, 1});
}

// Multiplies the present scale, so repeated calls add up unless the caller restores it first; Zoom
// sets it outright.
void ZoomBy(Object& element, float factor) {
  element.transform().SetLocalScale({element.transform().LocalScale().Flat() * factor, 1});
}

}  // namespace menu
