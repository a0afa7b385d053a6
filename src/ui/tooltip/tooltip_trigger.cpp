/*
 * Turns hovering, taps and long presses into opening and closing a tooltip through the manager.
 * _isOpen pairs the owner's callbacks, so each onHoverExit follows an opening, whether the trigger
 * or the manager closed it.
 */
#include "ui/tooltip/tooltip_trigger.h"

#include "content/device/device_platform.h"
#include "engine/objects/world.h"
#include "ui/tooltip/tooltip_manager.h"

namespace ui {

using content::DevicePlatform;

void TooltipTrigger::Created() {
  if (DevicePlatform::IsMobile()) LongPressTooltip::Attach(object(), *this, &TooltipTrigger::Open);
}

void TooltipTrigger::ShowTooltip() {
  TooltipManager* tooltips = TooltipManager::Instance();
  // Registers after Show, because showing hides the former tooltip and clears the active trigger
  // with it.
  if (tooltips && Show(*tooltips)) tooltips->SetActiveTrigger(this);
}

// What goes while it is pointed at never hears the mouse leave.
void TooltipTrigger::Disabled() {
  TooltipManager* tooltips = TooltipManager::Instance();
  if (tooltips && tooltips->ActiveTrigger() == this) tooltips->Hide();
}

void TooltipTrigger::PointerEnter(engine::PointerEvent&) {
  if (!DevicePlatform::IsMobile()) Open();
}

void TooltipTrigger::PointerExit(engine::PointerEvent&) {
  if (!DevicePlatform::IsMobile()) Close();
}

void TooltipTrigger::PointerClick(engine::PointerEvent& event) {
  const TooltipManager* tooltips = TooltipManager::Instance();
  if (!DevicePlatform::IsMobile() || !tooltips) return;
  if (tooltips->ActiveTrigger() == this || tooltips->ExplainsWhatWent(event.position)) Close();
  else if (!TapHasOwnAction()) Open();
}

void TooltipTrigger::Open() {
  // If this trigger's tooltip was already open, showing it anew closes it first, so _isOpen may be
  // set only afterwards. It is set even when there was nothing to show.
  ShowTooltip();
  _isOpen = true;
  if (onHoverEnter && TellsOwner()) onHoverEnter();
}

void TooltipTrigger::Close() {
  if (TooltipManager* tooltips = TooltipManager::Instance()) tooltips->Hide();
  // Hide has told the active trigger already; this covers one that opened without a tooltip. The
  // exchange in Closed keeps it from counting twice.
  Closed();
}

void TooltipTrigger::Closed() {
  if (std::exchange(_isOpen, false) && onHoverExit && TellsOwner()) onHoverExit();
}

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
  // Without this, lifting the finger would count as a tap and close what the long press has just
  // opened.
  _press->mayClick = false;
  _wasLong = true;
  // Forgets the press before raising, so that it is reported once and not again in the next frame.
  Cancel();
  LongPressed.Raise();
}

}  // namespace ui
