/*
 * Raises LongPressed when a press on a mobile device lasts for Delay without a drag or a move
 * beyond the drag threshold. PointerDown starts the wait; Frame watches it and takes the click
 * away from a long press.
 */
#include "ui/tooltip/long_press_tooltip.h"

#include "content/device/device_platform.h"
#include "engine/objects/world.h"

namespace ui {

void LongPressTooltip::PointerDown(engine::PointerEvent& event) {
  if (!content::DevicePlatform::IsMobile()) return;
  _press = event;
  _downAt = world().clock().realTime;
  _wasLong = false;
}

void LongPressTooltip::Frame() {
  if (!_press) return;
  bool hasMoved = (_press->position - _press->pressPosition).Length() > engine::DragThreshold();
  if (_press->isDragging || hasMoved) return Cancel();
  if (world().clock().realTime - _downAt < Delay) return;
  _press->mayClick = false;
  _wasLong = true;
  Cancel();
  LongPressed.Raise();
}

}  // namespace ui
