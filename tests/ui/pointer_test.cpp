/*
 * Tests how InputHelper merges mouse and fingers into one primary pointer. The mouse acts first
 * and its last place is remembered; then three fingers come and go, one event per frame, and the
 * final checks fall back to the mouse.
 */
#include <doctest/doctest.h>

#include "engine/ui/desk.h"
#include "ui/pointer/input_helper.h"

using namespace ui;
using engine::DeviceEvent, engine::Vec2;

TEST_CASE("a finger on the screen comes before the mouse, also in the frame in which it leaves") {
  Desk desk("<panel anchor='left' size='50 100'/>");
  Vec2 place;
  CHECK_FALSE(InputHelper::HasPointer());
  CHECK(InputHelper::PointerPosition() == Vec2{});
  CHECK_FALSE(InputHelper::GetTouchPosition(0, place));

  desk.Press({30, 40});
  CHECK(InputHelper::PrimaryPressed());
  CHECK(InputHelper::IsPointerOverUI());
  CHECK_FALSE(InputHelper::IsScreenPointOverUI({80, 40}));
  desk.Release({30, 40});
  CHECK(InputHelper::PrimaryReleased());
  CHECK_FALSE(InputHelper::TouchReleasedThisFrame());

  // Runs a frame after every event, since pressed and released hold for the current frame.
  auto touch = [&](DeviceEvent::Kind kind, int finger, Vec2 at) {
    engine::Input().Add({.kind = kind, .pointer = finger, .position = at});
    desk.Run();
  };
  touch(DeviceEvent::Down, 0, {150, 20});
  CHECK(InputHelper::PrimaryPressed());
  CHECK(InputHelper::PointerPosition() == Vec2{150, 20});
  touch(DeviceEvent::Down, 1, {160, 20});
  touch(DeviceEvent::Down, 2, {170, 20});
  touch(DeviceEvent::Up, 1, {160, 20});
  CHECK(InputHelper::TouchCount() == 2);
  // The index counts the fingers still down, not their ids: with finger 1 gone, index 1 is finger
  // 2. A bad index also clears the place.
  CHECK(InputHelper::GetTouchPosition(1, place));
  CHECK(place == Vec2{170, 20});
  CHECK_FALSE(InputHelper::GetTouchPosition(2, place));
  CHECK_FALSE(InputHelper::GetTouchPosition(-1, place));
  CHECK(place == Vec2{});

  touch(DeviceEvent::Up, 0, {155, 25});
  CHECK(InputHelper::PrimaryReleased());
  CHECK_FALSE(InputHelper::PrimaryHeld());
  CHECK(InputHelper::PointerPosition() == Vec2{155, 25});
  desk.Run();
  // Finger 2 is still down, yet the mouse's place is back.
  CHECK(InputHelper::PointerPosition() == Vec2{30, 40});
  desk.Hit(engine::Key::Escape);
  CHECK(InputHelper::CancelPressed());
}
