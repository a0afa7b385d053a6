#pragma once

#include <cstdio>

#include "base/vector.h"
#include "engine/text/rich_text.h"

namespace ui {

// Plain words in a colour of their own, for a text that reads tags.
inline std::string Colored(std::string_view plain, base::Color color) {
  auto channel = [](float value) { return base::Clamp(base::Round(value * 255), 0, 255); };
  char tag[32];
  std::snprintf(tag, sizeof tag, "<color=#%02X%02X%02X>", channel(color.r), channel(color.g), channel(color.b));
  return tag + engine::EscapeRich(plain) + "</color>";
}

}  // namespace ui
