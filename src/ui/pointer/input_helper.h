#pragma once
// The pointer, be it a finger or a mouse: a finger on the screen comes first. For game code that looks each frame;
// controls hear of pointers by themselves.

#include "engine/ui/devices.h"

namespace ui {

struct InputHelper {
  static bool IsPointerOverUI();
  static bool IsScreenPointOverUI(base::Vec2 screenPos);

  static bool IsTouchActive();
  static int TouchCount();
  static bool GetTouchPosition(int index, base::Vec2& position);  // counts the fingers that are down

  static bool HasPointer();
  static base::Vec2 PointerPosition();  // also where a finger has just left the screen
  static bool PrimaryPressed();         // in this frame, as the next but `PrimaryHeld`
  static bool PrimaryHeld();
  static bool PrimaryReleased();
  static bool PressedThisFrame();  // also by a finger that has left already
  static bool TouchReleasedThisFrame();
  static bool SecondaryPressed();
  static bool CancelPressed();
};

}  // namespace ui
