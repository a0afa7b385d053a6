/*
 * Turns pointer events into paired calls of the enter and exit handlers. With a mouse, Enter and
 * Leave follow the pointer; on phones only taps count, and the shared _mobileActive keeps at most
 * one entry open.
 */
#include "match/hud/resolution/history_entry_ui.h"

#include "content/device/device_platform.h"

namespace match {

using content::DevicePlatform;

void HistoryEntryUI::Setup(HistoryDisplayEntry data, EnterHandler onHoverEnter, std::function<void()> onHoverExit) {
  _data = std::move(data);
  _onHoverEnter = std::move(onHoverEnter);
  _onHoverExit = std::move(onHoverExit);
}

void HistoryEntryUI::Enter() {
  _isEntered = true;
  if (_onHoverEnter) _onHoverEnter(_data);
}

// Also when the row goes away under the pointer, which then never leaves it.
void HistoryEntryUI::Leave() {
  if (_mobileActive == this) _mobileActive = nullptr;
  // Leave can come twice, as when a dismissed row is disabled later; the exchange lets the exit
  // handler run once for each entering.
  if (std::exchange(_isEntered, false) && _onHoverExit) _onHoverExit();
}

void HistoryEntryUI::PointerEnter(engine::PointerEvent&) {
  if (!DevicePlatform::IsMobile()) Enter();
}

void HistoryEntryUI::PointerExit(engine::PointerEvent&) {
  if (!DevicePlatform::IsMobile()) Leave();
}

void HistoryEntryUI::PointerClick(engine::PointerEvent&) {
  if (!DevicePlatform::IsMobile()) return;
  // Has to be read before the dismissal, which clears _mobileActive. A second tap on the same row
  // thus only closes it, while a tap on another closes the first and opens that.
  bool wasActive = _mobileActive == this;
  DismissMobileActive();
  if (wasActive) return;
  _mobileActive = this;
  Enter();
}

void HistoryEntryUI::DismissMobileActive() {
  if (_mobileActive) _mobileActive->Leave();
}

}  // namespace match
