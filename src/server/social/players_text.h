#pragma once

#include "base/text.h"

namespace server {

// What is kept of something that a player wrote: valid UTF-8 of bounded length, with spaces for control characters.
inline std::string PlayersText(std::string_view written, std::size_t longest) {
  std::u32string letters = base::Characters(written);
  for (char32_t& letter : letters)
    if (letter < ' ' || (letter >= 0x7F && letter < 0xA0)) letter = ' ';
  return std::string(base::CutToUtf16(base::Trim(base::FromCharacters(letters)), longest));
}

}  // namespace server
