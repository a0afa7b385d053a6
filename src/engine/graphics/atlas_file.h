#pragma once
// What stands beside a page of packed pictures. The art tool writes it, so it needs nothing of the engine.

#include <array>
#include <string>

#include "base/containers.h"
#include "base/descriptor.h"

namespace engine {

struct AtlasSprite {
  std::array<int, 4> pixels{};    // x, y, width, height, from the page's lower left corner
  std::array<int, 2> size{};      // of the whole picture; packing cuts off its empty rim
  std::array<int, 2> offset{};    // of the pixels in it, from the lower left corner
  std::array<float, 2> pivot{0.5f, 0.5f};  // a fraction of the size; may lie outside
  std::array<int, 4> border{};    // left, bottom, right, top
  bool isPlain = false;           // white all over: drawn without the page
  FIELDS(AtlasSprite, pixels, size, offset, pivot, border, isPlain)
};

struct AtlasFile {
  std::string page;               // the picture's name, beside this file
  std::array<int, 2> size{};
  float pixelsPerUnit = 100;
  bool smallCopies = true;        // drawn much smaller than painted
  base::OrderedMap<AtlasSprite> sprites;  // by asset path
  FIELDS(AtlasFile, page, size, pixelsPerUnit, smallCopies, sprites)
};

}  // namespace engine
