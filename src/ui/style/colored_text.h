#pragma once

#include "base/vector.h"
#include "engine/text/rich_text.h"

namespace ui {

// Plain words in a colour of their own, for a text that reads tags.
inline std::string Colored(std::string_view plain, base::Color color) {
  return "<color=" + base::ColorText(color.WithAlpha(1)) + ">" + engine::EscapeRich(plain) + "</color>";
}

}  // namespace ui
