#pragma once
// Mouse, touch screen and keyboard, as one frame sees them:
//
//   if (Input()[Key::Escape].wentDown) Close();
//
// Windows feed them, and so may tests and scripts:
//
//   Input().Add({.kind = DeviceEvent::Down, .position = {320, 200}});
//
// What is added counts from the next frame on.

#include <array>
#include <functional>
#include <string>
#include <vector>

#include "base/vector.h"
#include "engine/ui/keys.h"

namespace engine {

using base::Vec2;
class Window;

struct Press {
  bool isHeld = false;
  bool wentDown = false, wentUp = false;  // in this frame
};

// Pointers have numbers: touches from 0 on, in the lowest free slot; the mouse one for each button.
enum MouseButton { LeftButton = -1, RightButton = -2, MiddleButton = -3 };

struct DeviceEvent {
  enum Kind { Move, Down, Up, Cancel, Scroll, KeyDown, KeyUp, Typed };
  Kind kind = Move;
  int pointer = LeftButton;
  Vec2 position;        // pixels, from the lower left corner
  Vec2 wheel;           // 120 a notch; up and right are positive
  Key key = Key::None;  // goes down again while it is held
  std::string text;
};

struct Touch {
  Vec2 position;
  Press press;
};

class Devices {
 public:
  static constexpr int touchSlots = 10;

  bool hasMouse = false, hasTouchScreen = false, hasKeyboard = false;  // learnt from what arrives, too

  Vec2 MousePosition() const { return _mouse; }
  Vec2 Wheel() const { return _wheel; }
  Press operator[](MouseButton button) const { return _buttons[-1 - button]; }
  Press operator[](Key key) const { return _keys[static_cast<std::size_t>(key)]; }
  std::span<const Touch> Touches() const { return _touches; }  // all slots; the first one is the primary touch
  bool HasShift() const { return IsHeld(Key::LeftShift, Key::RightShift); }
  bool HasControl() const { return IsHeld(Key::LeftControl, Key::RightControl); }
  std::span<const DeviceEvent> Events() const { return _events; }  // of this frame, in order

  void Add(DeviceEvent event);
  std::function<bool(const DeviceEvent&)> grab;  // whoever lies over the game takes away what is meant for it
  void ReleaseAll();   // the program is no longer in front
  void BeginFrame();   // a world that has canvases does it

 private:
  bool IsHeld(Key left, Key right) const { return (*this)[left].isHeld || (*this)[right].isHeld; }
  void Take(const DeviceEvent& event);

  std::vector<DeviceEvent> _arriving, _events;
  Vec2 _mouse, _wheel;
  std::array<Press, 3> _buttons;
  std::array<Press, 256> _keys;
  std::array<Touch, touchSlots> _touches;
};

Devices& Input();
void FeedInput(Window& window);  // from now on

std::string Clipboard();
void SetClipboard(const std::string& text);

// The keyboard that phones lay over the lower part of the screen.
struct ScreenKeyboard {
  bool isVisible = false;
  float height = 0;  // pixels
};
ScreenKeyboard CurrentScreenKeyboard();
void SetTyping(bool isTyping);  // texts arrive, and phones show their keyboard

}  // namespace engine
