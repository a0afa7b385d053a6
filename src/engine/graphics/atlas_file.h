#pragma once
// What stands beside pages of packed pictures. The art tool writes it, so it needs nothing of the engine.

#include <array>
#include <string>
#include <vector>

#include "base/containers.h"
#include "base/descriptor.h"

namespace engine {

struct AtlasPage {
  std::string picture;            // its name, beside this file
  std::array<int, 2> size{};
  FIELDS(AtlasPage, picture, size)
};

struct AtlasSprite {
  int page = 0;
  std::array<int, 4> pixels{};    // x, y, width, height, from the page's lower left corner
  std::array<int, 2> size{};      // of the whole picture; packing cuts off its empty rim
  std::array<int, 2> offset{};    // of the pixels in it, from the lower left corner
  std::array<float, 2> pivot{0.5f, 0.5f};  // a fraction of the size; may lie outside
  std::array<int, 4> border{};    // left, bottom, right, top
  bool isPlain = false;           // white all over: drawn without the page
  FIELDS(AtlasSprite, page, pixels, size, offset, pivot, border, isPlain)
};

struct AtlasFile {
  std::vector<AtlasPage> pages;
  float pixelsPerUnit = 100;
  bool smallCopies = true;        // drawn much smaller than painted
  base::OrderedMap<AtlasSprite> sprites;  // by asset path
  FIELDS(AtlasFile, pages, pixelsPerUnit, smallCopies, sprites)
};

}  // namespace engine
