// What SDL tells of the devices.
#include <SDL.h>

#include <algorithm>

#include "engine/graphics/screen.h"
#include "engine/graphics/window.h"
#include "engine/ui/devices.h"

namespace engine {
namespace {

// Translates SDL's events into device events and hands them to Input(), which keeps them until the
// next frame. The only state of its own is which finger holds which slot.
class Feed {
 public:
  explicit Feed(Window& window) : _window(window) {}

  void operator()(const SDL_Event& event) {
    switch (event.type) {
      case SDL_MOUSEMOTION:
        // A motion belongs to no button. LeftButton stands for the mouse as a whole here, since
        // Devices keeps one position for all its buttons.
        return Put(DeviceEvent::Move, event.motion.which, LeftButton, event.motion.x, event.motion.y);
      case SDL_MOUSEBUTTONDOWN:
      case SDL_MOUSEBUTTONUP: return OnButton(event.button);
      case SDL_MOUSEWHEEL: return OnWheel(event.wheel);
      case SDL_FINGERDOWN:
      case SDL_FINGERMOTION:
      case SDL_FINGERUP: return OnFinger(event.tfinger);
      case SDL_KEYDOWN:
      case SDL_KEYUP: return OnKey(event.key);
      case SDL_TEXTINPUT: return Input().Add({.kind = DeviceEvent::Typed, .text = event.text.text});
      case SDL_WINDOWEVENT:
        // Once the focus is gone, the release of a held key or button may not be reported to this
        // window, and it would seem held forever.
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) Input().ReleaseAll();
        if (event.window.event == SDL_WINDOWEVENT_LEAVE)
          Input().Add({.position = {-1, -1}});  // nothing is under the mouse
        return;
      default: return;
    }
  }

 private:
  // SDL counts points from the top left, the engine pixels from the lower left. At 2 pixels per
  // point on a screen 1000 pixels high, (10, 20) becomes (20, 960).
  Vec2 FromPoints(int x, int y) const {
    float scale = _window.PixelsPerPoint();
    return {static_cast<float>(x) * scale, CurrentScreen().size.y - static_cast<float>(y) * scale};
  }

  void Put(DeviceEvent::Kind kind, Uint32 mouse, int pointer, int x, int y) {
    // SDL marks mouse events that it makes from touches with this id. Fingers are reported
    // separately, so taking both would count one touch twice.
    if (mouse != SDL_TOUCH_MOUSEID) Input().Add({.kind = kind, .pointer = pointer, .position = FromPoints(x, y)});
  }

  void OnButton(const SDL_MouseButtonEvent& event) {
    int pointer = event.button == SDL_BUTTON_LEFT    ? LeftButton
                  : event.button == SDL_BUTTON_RIGHT ? RightButton
                                                     : MiddleButton;
    // SDL numbers left, middle and right 1 to 3. Extra buttons come after them and are dropped, so
    // they don't pass for the middle one.
    if (event.button <= SDL_BUTTON_RIGHT)
      Put(event.type == SDL_MOUSEBUTTONDOWN ? DeviceEvent::Down : DeviceEvent::Up, event.which, pointer, event.x,
          event.y);
  }

  void OnWheel(const SDL_MouseWheelEvent& event) {
    constexpr float notch = 120;
    // A wheel turned by one notch gives 120, by half a notch 60. SDL reports a flipped direction
    // with opposite signs, which is undone here.
    float way = event.direction == SDL_MOUSEWHEEL_FLIPPED ? -notch : notch;
    Input().Add({.kind = DeviceEvent::Scroll,
                 .position = FromPoints(event.mouseX, event.mouseY),
                 .wheel = {event.preciseX * way, event.preciseY * way}});
  }

  // Fingers have numbers of their own; each takes the lowest free slot.
  void OnFinger(const SDL_TouchFingerEvent& event) {
    // Numbers are stored plus 1, so that a finger numbered 0 isn't taken for a free slot.
    auto slot = std::ranges::find(_fingers, event.fingerId + 1);
    // Only a touch that begins may take a slot. A finger that found none is ignored through its
    // later moves and its release, even if a slot becomes free meanwhile.
    if (slot == _fingers.end() && event.type == SDL_FINGERDOWN) slot = std::ranges::find(_fingers, 0);
    if (slot == _fingers.end()) return;
    *slot = event.type == SDL_FINGERUP ? 0 : event.fingerId + 1;
    Vec2 screen = CurrentScreen().size;
    auto kind = event.type == SDL_FINGERDOWN ? DeviceEvent::Down
                : event.type == SDL_FINGERUP ? DeviceEvent::Up
                                             : DeviceEvent::Move;
    // SDL gives finger positions as fractions from the top left: (0.25, 0.25) on an 800 x 600
    // screen becomes (200, 450). A release still carries the slot that was just freed.
    Input().Add({.kind = kind,
                 .pointer = static_cast<int>(slot - _fingers.begin()),
                 .position = {event.x * screen.x, (1 - event.y) * screen.y}});
  }

  void OnKey(const SDL_KeyboardEvent& event) {
    bool isBack = event.keysym.scancode == SDL_SCANCODE_AC_BACK;  // of Android
    // Key values are taken straight from SDL's scancodes, so the numbers of Key must match them.
    auto key = isBack ? Key::Escape : static_cast<Key>(event.keysym.scancode);
    Input().Add({.kind = event.type == SDL_KEYDOWN ? DeviceEvent::KeyDown : DeviceEvent::KeyUp, .key = key});
  }

  Window& _window;
  std::array<SDL_FingerID, Devices::touchSlots> _fingers{};  // numbers + 1; 0 is a free slot
};

}  // namespace

void FeedInput(Window& window) {
  // Keeps SDL from turning touches into mouse events and the mouse into touches, so each press
  // arrives once.
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
  SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
  // Without this, Android handles its back button itself and the app doesn't see it as a key.
  SDL_SetHint(SDL_HINT_ANDROID_TRAP_BACK_BUTTON, "1");
  // SDL can start with text input switched on; here it stays off until SetTyping asks for it.
  SDL_StopTextInput();
  Input().ReleaseAll();
  Input().hasTouchScreen = SDL_GetNumTouchDevices() > 0;
  window.onEvent.Connect(Feed(window));
}

// A scancode is a place on the keyboard. Going through the keycode gives the name in the current
// layout, so the same place may be Q on one keyboard and A on another.
std::string NameOnKeyboard(Key key) { return SDL_GetKeyName(SDL_GetKeyFromScancode(static_cast<SDL_Scancode>(key))); }

std::string Clipboard() {
  char* text = SDL_GetClipboardText();
  // The text belongs to SDL's allocator, so it is copied before it is freed. A null result becomes
  // an empty string.
  std::string copy = text ? text : "";
  SDL_free(text);
  return copy;
}
void SetClipboard(const std::string& text) { SDL_SetClipboardText(text.c_str()); }

void SetTyping(bool isTyping) { isTyping ? SDL_StartTextInput() : SDL_StopTextInput(); }

ScreenKeyboard CurrentScreenKeyboard() {
  // Without a focused window there is nothing to ask about, and the keyboard counts as hidden.
  SDL_Window* window = SDL_GetKeyboardFocus();
  return {.isVisible = window && SDL_HasScreenKeyboardSupport() && SDL_IsScreenKeyboardShown(window)};
}

}  // namespace engine
