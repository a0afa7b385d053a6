/*
 * Sizes pages to their parent at a zoom of their own. Both components work out insets and a zoom
 * and leave the placing to FillZoomed; they remember what they last measured to avoid repeating it
 * each frame.
 */
#include "ui/phone/mobile_zooms.h"

#include <algorithm>

#include "content/device/device_platform.h"
#include "engine/objects/object.h"
#include "ui/phone/screen_edges.h"

namespace ui {

using base::Vec2, content::DevicePlatform, engine::Edges;

void MobileSafeZoom::Frame() {
  if (HasMoved(ParentSize(*this), _lastParent) || DevicePlatform::SafeArea() != _lastSafe) Apply();
}

void MobileSafeZoom::Apply() {
  Vec2 parent = _lastParent = ParentSize(*this);
  _lastSafe = DevicePlatform::SafeArea();
  if (parent.x <= 1 || parent.y <= 1) return;
  Edges inset = Insets(parent);
  float wanted = std::max(0.01f, zoom);
  // With 1000 units of parent, insets of 200 and a minWidth of 1000, a zoom of 1.2 drops to 0.8.
  // The floor of 0.1 keeps it positive when the insets leave nothing.
  if (minWidth > 0) wanted = std::max(0.1f, std::min(wanted, (parent.x - inset.Width()) / minWidth));
  FillZoomed(transform(), parent, inset, wanted);
}

Edges MobileSafeZoom::Insets(Vec2 parent) const {
  Edges unsafe = UnsafeEdges(parent);
  // Added before the maximum is taken, unlike ExtraTop: 20 unsafe and 30 extra still vanish in a
  // minInset of 58.
  if (belowMenuTopbar && besideMenuBottomBar) unsafe.bottom += MenuBarGrowth::ExtraBottom;
  return {margin.left + std::max(minInset.left, unsafe.left), margin.bottom + std::max(minInset.bottom, unsafe.bottom),
          margin.right + std::max(minInset.right, unsafe.right),
          margin.top + std::max(minInset.top, unsafe.top) + (belowMenuTopbar ? MenuBarGrowth::ExtraTop : 0)};
}

void MobileFitHeight::Apply() {
  Vec2 parent = ParentSize(*this);
  if (!HasMoved(parent, _last) || parent.x <= 1 || parent.y <= 1) return;
  _last = parent;
  // A parent 744 high gives 0.8 for a design of 930; a taller one stays at 1.
  float zoom = std::min(1.0f, parent.y / std::max(1.0f, designHeight));
  if (designWidth > 0) zoom = std::min(zoom, (parent.x - margin.Width()) / designWidth);
  FillZoomed(transform(), parent, margin, zoom);
}

}  // namespace ui
