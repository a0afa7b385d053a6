#pragma once
// In a long frame a pointer presses or lets go, and has moved on by the end of it.

#include <optional>
#include <ranges>

#include "engine/ui/devices.h"

namespace engine {

// Where it went down or up in this frame, if it did.
inline std::optional<Vec2> PlaceOfAct(int pointer) {
  for (const DeviceEvent& event : std::views::reverse(Input().Events()))
    if (event.pointer == pointer && (event.kind == DeviceEvent::Down || event.kind == DeviceEvent::Up))
      return event.position;
  return std::nullopt;
}

}  // namespace engine
