/*
 * Turns touches into one frame's zoom, pan and tap. `Frame` clears the results, then takes one of
 * three paths by the number of touches. `_finger` and `_pair` remember the previous frame, and
 * movement is the difference from it, so they start anew when fingers come or go.
 */
#include "match/board/ground/touch_gesture_detector.h"

#include <algorithm>

#include "engine/graphics/screen.h"
#include "engine/objects/world.h"
#include "engine/ui/pointers.h"
#include "ui/pointer/input_helper.h"

namespace match {

using ui::InputHelper;

float TouchGestureDetector::Slip() const { return std::max(dragThreshold, engine::DragThreshold()); }

void TouchGestureDetector::Frame() {
  PinchZoomDelta = 0;
  PanScreenDelta = {};
  WasTapThisFrame = false;
  bool wasGesture = false;
  Vec2 first, second;
  int touches = InputHelper::TouchCount();
  auto hasChanged = [](const engine::Touch& touch) { return touch.press.wentDown || touch.press.wentUp; };
  if (std::ranges::any_of(engine::Input().Touches(), hasChanged)) {  // the view doesn't jump to another finger
    if (touches >= 2) _pair.areDown = false;
    else if (InputHelper::GetTouchPosition(0, first)) _finger.start = _finger.last = first;
  }
  if (touches >= 2) {
    _finger.isDown = _finger.isDragging = false;
    InputHelper::GetTouchPosition(0, first);
    InputHelper::GetTouchPosition(1, second);
    FollowTwoFingers(first, second);
    wasGesture = true;
  } else if (touches == 1) {
    InputHelper::GetTouchPosition(0, first);
    wasGesture = FollowFinger(first);
  } else {
    LiftFinger();
  }
  // Only now, because `FollowFinger` reads it to know that its finger is left over from a pinch.
  if (touches < 2) _pair.areDown = false;
  IsGesturing = wasGesture || _cooldown > 0;
  // Counts 3, 2, 1 after the last gesture, so `IsGesturing` holds for three more frames.
  _cooldown = wasGesture ? GestureCooldown : std::max(0, _cooldown - 1);
}

bool TouchGestureDetector::FollowFinger(Vec2 at) {
  if (!_finger.isDown)
    _finger = {.isDown = true,
               .isDragging = _pair.areDown,  // the last one of a pinch goes on panning
               .beganOverUi = InputHelper::IsScreenPointOverUI(at),
               .start = at,
               .last = at,
               .startTime = world().clock().realTime};
  else if (!_finger.isDragging && (at - _finger.start).Length() > Slip()) {
    // With panning off the finger never drags, so lifting it still counts as a tap, however far it
    // went.
    _finger.isDragging = SingleFingerPanEnabled;
    // Panning starts from here, so the view doesn't jump by the distance that the finger slipped.
    _finger.last = at;
    // Who aims may begin on the spell's button, and a tooltip has gone by now.
    _finger.beganOverUi = _finger.isDragging && InputHelper::IsScreenPointOverUI(_finger.start);
  }
  if (!_finger.isDragging) return false;
  if (!_finger.beganOverUi) PanScreenDelta = at - _finger.last;
  _finger.last = at;
  // A drag that began over the interface counts as a gesture too, though it pans nothing.
  return true;
}

void TouchGestureDetector::LiftFinger() {
  // In a long frame a finger comes, moves on and goes unseen.
  if (InputHelper::TouchReleasedThisFrame()) FollowFinger(InputHelper::PointerPosition());
  WasTapThisFrame = _finger.isDown && !_finger.isDragging && !_finger.beganOverUi;
  if (WasTapThisFrame) LastTapDuration = world().clock().realTime - _finger.startTime;
  _finger.isDown = _finger.isDragging = false;
}

void TouchGestureDetector::FollowTwoFingers(Vec2 a, Vec2 b) {
  constexpr float wholeZoom = 0.2f;  // of the screen's height
  float distance = (a - b).Length();
  Vec2 middle = (a + b) / 2;
  if (!_pair.areDown) {
    _pair.areDown = true;
    _pair.beganOverUi = InputHelper::IsScreenPointOverUI(a) || InputHelper::IsScreenPointOverUI(b);
  } else if (!_pair.beganOverUi) {
    // On a screen 1000 high, fingers that go from 300 to 400 apart give 100 / 200 = 0.5.
    if (_pair.distance > 1) PinchZoomDelta = (distance - _pair.distance) / (engine::CurrentScreen().size.y * wholeZoom);
    PanScreenDelta = middle - _pair.middle;
  }
  _pair.distance = distance;
  _pair.middle = middle;
}

}  // namespace match
