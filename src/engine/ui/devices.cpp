/*
 * Collects device events as they arrive and releases them frame by frame. Add queues them, merging
 * moves; BeginFrame clears the last frame's changes, takes over the queue up to the end of a key
 * chord and applies each event to the held state. That state therefore changes only in BeginFrame,
 * and ReleaseAll also works by queueing events.
 */
#include "engine/ui/devices.h"

#include <algorithm>
#include <iterator>

namespace engine {
namespace {

// A repeated key down changes nothing, so wentDown is set only by the first. A press and release
// within one frame set both flags and leave isHeld false.
void Apply(Press& press, bool isDown) {
  if (press.isHeld == isDown) return;
  press.isHeld = isDown;
  (isDown ? press.wentDown : press.wentUp) = true;
}

bool IsModifier(Key key) {
  return key == Key::LeftShift || key == Key::RightShift || key == Key::LeftControl || key == Key::RightControl;
}

// A long frame may hold a whole Ctrl+C. Whoever takes the C has to find Ctrl as it was then, so what follows the next
// change of such a key waits for the next frame.
std::vector<DeviceEvent>::iterator EndOfChord(std::vector<DeviceEvent>& events) {
  bool hasKey = false;
  return std::ranges::find_if(events, [&hasKey](const DeviceEvent& event) {
    bool isKey = event.kind == DeviceEvent::KeyDown || event.kind == DeviceEvent::KeyUp;
    // With Ctrl down, C down, C up, Ctrl up, the last event waits. A modifier that comes before
    // other keys passes, so each frame takes at least one waiting event.
    if (isKey && IsModifier(event.key)) return hasKey;
    hasKey |= event.kind == DeviceEvent::KeyDown;
    return false;
  });
}

}  // namespace

Devices& Input() {
  // Deliberately not destroyed, so it can still be used while other static objects are torn down.
  static auto& devices = *new Devices;
  return devices;
}

void Devices::Add(DeviceEvent event) {
  // An event that grab accepts goes no further and doesn't touch the held state.
  if (grab && grab(event)) return;
  bool isMove = event.kind == DeviceEvent::Move;
  // Only neighbouring moves of the same pointer merge, keeping the last position. A press between
  // two moves keeps them apart, so it stays in its place in the path.
  if (isMove && !_arriving.empty() && _arriving.back().kind == DeviceEvent::Move &&
      _arriving.back().pointer == event.pointer)
    _arriving.back().position = event.position;
  else _arriving.push_back(std::move(event));
}

void Devices::ReleaseAll() {
  for (int button : {LeftButton, RightButton, MiddleButton})
    if (_buttons[-1 - button].isHeld) Add({.kind = DeviceEvent::Cancel, .pointer = button, .position = _mouse});
  for (int slot = 0; slot < touchSlots; ++slot)
    if (_touches[slot].press.isHeld)
      Add({.kind = DeviceEvent::Cancel, .pointer = slot, .position = _touches[slot].position});
  for (std::size_t key = 0; key < _keys.size(); ++key)
    if (_keys[key].isHeld) Add({.kind = DeviceEvent::KeyUp, .key = static_cast<Key>(key)});
}

// Call once per frame, before anything reads the input. The flags must be cleared before Take sets
// them for the new events.
void Devices::BeginFrame() {
  auto settle = [](Press& press) { press.wentDown = press.wentUp = false; };
  for (Press& press : _buttons) settle(press);
  for (Press& press : _keys) settle(press);
  for (Touch& touch : _touches) settle(touch.press);
  _wheel = {};
  _events.clear();
  auto end = EndOfChord(_arriving);
  _events.assign(std::make_move_iterator(_arriving.begin()), std::make_move_iterator(end));
  _arriving.erase(_arriving.begin(), end);
  for (const DeviceEvent& event : _events) Take(event);
}

void Devices::Take(const DeviceEvent& event) {
  bool isDown = event.kind == DeviceEvent::Down;
  switch (event.kind) {
    case DeviceEvent::KeyDown:
    case DeviceEvent::KeyUp:
      hasKeyboard = true;
      // The remainder keeps an unexpected key number within the array.
      return Apply(_keys[static_cast<std::size_t>(event.key) % _keys.size()], event.kind == DeviceEvent::KeyDown);
    case DeviceEvent::Typed: return;
    case DeviceEvent::Scroll: _wheel += event.wheel; break;
    default: break;
  }
  if (event.pointer >= touchSlots) return;
  // Down, Up and Cancel all change the held state; a Cancel counts as a release because isDown is
  // false for it.
  bool isPress = event.kind != DeviceEvent::Move && event.kind != DeviceEvent::Scroll;
  if (event.pointer >= 0) {
    hasTouchScreen = true;
    _touches[event.pointer].position = event.position;
    if (isPress) Apply(_touches[event.pointer].press, isDown);
  } else {
    hasMouse = true;
    _mouse = event.position;
    // Mouse buttons are negative numbers, so -1 becomes index 0, -2 index 1 and so on.
    if (isPress) Apply(_buttons[-1 - event.pointer], isDown);
  }
}

}  // namespace engine
