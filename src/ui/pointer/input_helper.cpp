/*
 * Answers questions about the current frame's pointer by merging touch and mouse into one primary
 * pointer. A finger that is down hides the mouse's press and position, while held and released
 * accept either device. Nothing is stored here; each call reads the engine's input anew.
 */
#include "ui/pointer/input_helper.h"

#include <algorithm>

#include "engine/objects/world.h"
#include "engine/ui/pointer_acts.h"
#include "engine/ui/pointers.h"

namespace ui {
namespace {

// Relies on the list having an entry even when no finger is down.
const engine::Touch& PrimaryTouch() { return engine::Input().Touches().front(); }
engine::Press Button(engine::MouseButton button) { return engine::Input()[button]; }

}  // namespace

bool InputHelper::IsPointerOverUI() { return engine::IsOverUi(engine::World::Current()); }
bool InputHelper::IsScreenPointOverUI(base::Vec2 screenPos) {
  return engine::IsOverUi(engine::World::Current(), screenPos);
}

bool InputHelper::IsTouchActive() { return PrimaryTouch().press.isHeld; }

int InputHelper::TouchCount() {
  return static_cast<int>(
      std::ranges::count_if(engine::Input().Touches(), [](const engine::Touch& touch) { return touch.press.isHeld; }));
}

bool InputHelper::GetTouchPosition(int index, base::Vec2& position) {
  position = {};
  // The index only counts down at held touches: with held, lifted, held, index 1 finds the third
  // entry. If none is left, the position stays zero.
  for (const engine::Touch& touch : engine::Input().Touches())
    if (touch.press.isHeld && index-- == 0) return position = touch.position, true;
  return false;
}

bool InputHelper::HasPointer() { return engine::Input().hasMouse || IsTouchActive(); }

base::Vec2 InputHelper::PointerPosition() {
  bool isTouch = IsTouchActive() || TouchReleasedThisFrame();
  if (!isTouch && !engine::Input().hasMouse) return {};
  // The place recorded for the act goes first; the device's current position is the fallback.
  return engine::PlaceOfAct(isTouch ? 0 : engine::LeftButton)
      .value_or(isTouch ? PrimaryTouch().position : engine::Input().MousePosition());
}

bool InputHelper::PrimaryPressed() {
  return (IsTouchActive() ? PrimaryTouch().press : Button(engine::LeftButton)).wentDown;
}
bool InputHelper::PrimaryHeld() { return IsTouchActive() || Button(engine::LeftButton).isHeld; }
bool InputHelper::PrimaryReleased() { return TouchReleasedThisFrame() || Button(engine::LeftButton).wentUp; }
// A tap that begins and ends within one frame is no longer held, so PrimaryPressed would ask the
// mouse; the touch is asked directly as well.
bool InputHelper::PressedThisFrame() { return PrimaryPressed() || PrimaryTouch().press.wentDown; }
bool InputHelper::TouchReleasedThisFrame() { return PrimaryTouch().press.wentUp; }
bool InputHelper::SecondaryPressed() { return Button(engine::RightButton).wentDown; }
bool InputHelper::CancelPressed() { return engine::Input()[engine::Key::Escape].wentDown; }

}  // namespace ui
