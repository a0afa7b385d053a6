#pragma once

#include "base/maths.h"
#include "base/vector.h"
#include "engine/graphics/image.h"

namespace ui {

// A picture made of a formula, which gives the colour for a column and a row. Rows count from the bottom.
template <class ColorAt>
engine::Image PaintImage(int width, int height, ColorAt colorAt) {
  engine::Image image(width, height);
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x) {
      base::Color color = colorAt(x, y);
      std::uint8_t* pixel = image.At(x, y);
      for (float channel : {color.r, color.g, color.b, color.a})
        *pixel++ = static_cast<std::uint8_t>(base::Round(base::Clamp01(channel) * 255));
    }
  return image;
}

}  // namespace ui
