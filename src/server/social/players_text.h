#pragma once

#include <algorithm>

#include "base/text.h"

namespace server {

inline bool IsControl(char32_t letter) {
  constexpr char32_t lineSeparator = 0x2028, paragraphSeparator = 0x2029;
  return letter < ' ' || (letter >= 0x7F && letter < 0xA0) || letter == lineSeparator || letter == paragraphSeparator;
}

// What is kept of something that a player wrote: valid UTF-8 of bounded length, with spaces for control characters.
inline std::string PlayersText(std::string_view written, std::size_t longest) {
  std::u32string letters = base::Characters(written);
  std::ranges::replace_if(letters, IsControl, U' ');
  return std::string(base::CutToUtf16(base::Trim(base::FromCharacters(letters)), longest));
}

}  // namespace server
