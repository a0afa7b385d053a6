#pragma once
// A font as it is baked: the letters' distance fields and what layout needs to know of them.

#include <optional>
#include <string>
#include <vector>

#include "base/vector.h"

namespace engine {

// Lengths are pixels at the size at which fonts are baked.
struct GlyphData {
  int code = 0;
  int page = 0;
  base::Rect cell;    // in the page, the rim around the letter included; row 0 is at the bottom
  base::Vec2 offset;  // from the pen to the cell's lower left corner
  float advance = 0;
  FIELDS(GlyphData, code, page, cell, offset, advance)
};

struct FontData {
  static constexpr int pixelsPerEm = 56;
  static constexpr int rim = 11;         // the distance field goes on this far around a letter
  static constexpr int pageSize = 1024;

  std::string name;
  float ascent = 0, descent = 0, lineHeight = 0;  // the descent is negative
  float xHeight = 0;
  float underline = 0, underlineThickness = 0;    // its middle, seen from the baseline
  std::vector<int> pages;                         // size of each page in the file
  std::vector<GlyphData> glyphs;                  // the first, of code 0, is a solid block for lines and marks
  FIELDS(FontData, name, ascent, descent, lineHeight, xHeight, underline, underlineThickness, pages, glyphs)
};

using FontPage = std::vector<std::uint8_t>;  // 128 on a letter's edge, larger inside

bool WriteFont(FontData font, const std::vector<FontPage>& pages, const std::string& file);
// `error` tells what is wrong; nothing is returned then.
std::optional<FontData> ReadFont(const std::string& file, std::string& error);
std::optional<FontPage> ReadFontPage(const std::string& file, int page);

}  // namespace engine
