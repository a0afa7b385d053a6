/*
 * Computes white sprites at run time, with their shape in the alpha channel. The functions for
 * fixed shapes pass a test to Draw, which counts texels from the middle and has GenerateSprite
 * fill image, texture and sprite.
 */
#include "match/board/parts/generated_sprites.h"

#include "engine/graphics/image.h"

namespace match {
namespace {

// A square picture, white where `isInside` says so of a place counted from its middle.
template <class Inside>
engine::Sprite& Draw(const char* name, int side, Inside isInside, base::Vec2 pivot = {0.5f, 0.5f}) {
  // With a side of 64, texel 0 becomes -32 and texel 63 becomes 31.
  engine::Sprite& sprite = GenerateSprite(name, side, side, [=](base::Vec2 texel) {
    return isInside(static_cast<int>(texel.x) - side / 2, static_cast<int>(texel.y) - side / 2);
  });
  sprite.pivot = pivot;
  return sprite;
}

}  // namespace

engine::Sprite& GenerateSprite(const char* name, int width, int height, const Coverage& coverage) {
  engine::Image image(width, height);
  std::ranges::fill(image.pixels, 255);
  // Coverage must lie within 0 to 1: 0.5 gives an alpha of 127, while 2 would not fit the byte.
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x)
      image.At(x, y)[3] = static_cast<std::uint8_t>(255 * coverage({static_cast<float>(x), static_cast<float>(y)}));
  auto* texture = new engine::Texture(name, std::move(image));
  return *new engine::Sprite(texture, {0.5f, 0.5f}, static_cast<float>(height));
}

engine::Ref<engine::Sprite> CircleSprite() {
  static engine::Sprite& sprite = Draw("circle", 64, [](int x, int y) { return x * x + y * y < 30 * 30; });
  return sprite;
}

engine::Ref<engine::Sprite> DiamondSprite() {
  static engine::Sprite& sprite = Draw("diamond", 32, [](int x, int y) { return std::abs(x) + std::abs(y) < 14; });
  return sprite;
}

engine::Ref<engine::Sprite> ArrowheadSprite() {
  // The left column, x = -16, is filled over its whole height; at x = 15 just y = 0 is left, the
  // tip.
  static engine::Sprite& sprite =
      Draw("arrowhead", 32, [](int x, int y) { return 2 * std::abs(y) <= 16 - x; }, {0, 0.5f});
  return sprite;
}

}  // namespace match
