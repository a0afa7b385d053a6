#pragma once

namespace engine {

// Signs that only change the emoji before them: its colour, its skin, its flag, or what it is joined with.
constexpr bool ChangesEmoji(char32_t letter) {
  return letter == 0x200D || letter == 0x20E3 || letter == 0xFE0E || letter == 0xFE0F ||
         (letter >= 0x1F3FB && letter <= 0x1F3FF) || letter >= 0xE0020;
}

}  // namespace engine
