/*
 * Computes white sprites whose opacity comes from a formula for each pixel. Build hands a shape
 * function coordinates relative to the middle, BuildSliced draws a rounded square for slicing, and
 * both leave the pixels to MakeSprite. The named getters each keep one sprite in a static, so all
 * users share it.
 */
#include "ui/widgets/chest_opening_vfx.h"

#include <algorithm>
#include <cmath>

#include "base/maths.h"

namespace ui {
namespace {

using base::Clamp01, engine::Image, engine::Texture;

// White, with the opacity that `at` gives for the middle of each pixel. Lives as long as the program.
template <class Opacity>
engine::Sprite& MakeSprite(int size, float border, Opacity at) {
  // Captures by value, as the texture is handed this function and mustn't depend on locals here.
  auto draw = [size, at]() -> std::optional<Image> {
    Image image(size, size);
    for (int y = 0; y < size; ++y)
      for (int x = 0; x < size; ++x) {
        float opacity = at(static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f);
        std::fill_n(image.At(x, y), 3, std::uint8_t{255});
        // Clamped first, since converting a float outside the byte's range is undefined. The
        // fraction is cut off: 0.5 gives 127.
        image.At(x, y)[3] = static_cast<std::uint8_t>(Clamp01(opacity) * 255);
      }
    return image;
  };
  Texture& texture = *new Texture("effect", size, size, draw);
  return *new engine::Sprite(&texture, {0.5f, 0.5f}, 100, {border, border, border, border});
}

float FadePixel(float, float ny, float, float) { return (ny + 1) / 2; }

}  // namespace

engine::Sprite& ChestOpeningVfx::Build(int size, Shape shape) {
  return MakeSprite(size, 0, [shape, half = static_cast<float>(size) / 2](float x, float y) {
    // With a size of 128 the pixel middles run from about -0.99 to 0.99, and r reaches about 1.4
    // in the corners.
    float nx = x / half - 1, ny = y / half - 1;
    return shape(nx, ny, std::sqrt(nx * nx + ny * ny), std::atan2(ny, nx));
  });
}

engine::Sprite& ChestOpeningVfx::BuildSliced(int size, int radius, bool outline) {
  float half = static_cast<float>(size) / 2, corner = static_cast<float>(radius);
  return MakeSprite(size, corner, [=](float x, float y) {
    // Distance past the inner square on which the corner circles are centred. For size 64 and
    // radius 24 that square reaches 8 from the middle, so the outermost pixel of a straight side
    // has 23.5 and ends up at -0.5, just inside.
    float dx = std::max(std::abs(x - half) - (half - corner), 0.0f);
    float dy = std::max(std::abs(y - half) - (half - corner), 0.0f);
    float outside = std::sqrt(dx * dx + dy * dy) - corner;  // pixels beyond the edge
    constexpr float thickness = 3;
    // The first factor softens the outer edge over one pixel. The second cuts out the inside:
    // pixels at -0.5, -1.5 and -2.5 stay full, the one at -3.5 is clear.
    return Clamp01(0.5f - outside) * (outline ? Clamp01(outside + thickness + 0.5f) : 1);
  });
}

// Clamping comes before the power, as a negative base with a broken exponent gives no number.
float ChestOpeningVfx::DotPixel(float, float, float r, float) { return std::pow(Clamp01(1 - r), 2.2f); }
// Full at 0.86 and gone at 0.76 and 0.96, so the ring ends before the picture does.
float ChestOpeningVfx::RingPixel(float, float, float r, float) { return Clamp01(1 - std::abs(r - 0.86f) / 0.1f); }
float ChestOpeningVfx::RaysPixel(float, float, float r, float angle) {
  // The absolute sine of nine times the angle peaks 18 times a turn, and the eighth power narrows
  // the peaks to rays. They are strongest at 0.55 and fade to nothing in the middle.
  return std::pow(std::abs(std::sin(9 * angle)), 8.0f) * Clamp01(1 - std::abs(r - 0.55f) / 0.55f) * 0.9f;
}
float ChestOpeningVfx::BeamPixel(float nx, float ny, float, float) {
  return std::pow(Clamp01(1 - std::abs(nx)), 1.6f) * std::pow(Clamp01((1 - ny) / 2), 1.4f);
}
float ChestOpeningVfx::VignettePixel(float, float, float r, float) {
  // Clear up to 0.35 and full from 1.3, which only the corners reach.
  return std::pow(Clamp01((r - 0.35f) / 0.95f), 1.6f);
}

ChestOpeningVfx::Sprite ChestOpeningVfx::Dot() {
  static engine::Sprite& sprite = Build(128, &DotPixel);
  return sprite;
}
ChestOpeningVfx::Sprite ChestOpeningVfx::Ring() {
  static engine::Sprite& sprite = Build(256, &RingPixel);
  return sprite;
}
ChestOpeningVfx::Sprite ChestOpeningVfx::Rays() {
  static engine::Sprite& sprite = Build(256, &RaysPixel);
  return sprite;
}
ChestOpeningVfx::Sprite ChestOpeningVfx::Beam() {
  static engine::Sprite& sprite = Build(64, &BeamPixel);
  return sprite;
}
ChestOpeningVfx::Sprite ChestOpeningVfx::Vignette() {
  static engine::Sprite& sprite = Build(256, &VignettePixel);
  return sprite;
}
ChestOpeningVfx::Sprite ChestOpeningVfx::Fade() {
  static engine::Sprite& sprite = Build(64, &FadePixel);
  return sprite;
}
ChestOpeningVfx::Sprite ChestOpeningVfx::Rounded() {
  // Corners of 24 on both sides leave 16 pixels in the middle to stretch.
  static engine::Sprite& sprite = BuildSliced(64, 24, false);
  return sprite;
}
ChestOpeningVfx::Sprite ChestOpeningVfx::RoundedOutline() {
  static engine::Sprite& sprite = BuildSliced(64, 24, true);
  return sprite;
}

}  // namespace ui
