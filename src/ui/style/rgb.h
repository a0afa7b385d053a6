/*
 * Turns 0xRRGGBB into a colour with channels from 0 to 1: 0xFF8000 gives 1, about 0.5 and 0.
 */
#pragma once

#include <cstdint>

#include "base/vector.h"

namespace ui {

constexpr base::Color Rgb(std::uint32_t rgb, int alpha = 255) {
  auto channel = [rgb](int shift) { return static_cast<float>(rgb >> shift & 255) / 255; };
  return {channel(16), channel(8), channel(0), static_cast<float>(alpha) / 255};
}

}  // namespace ui
