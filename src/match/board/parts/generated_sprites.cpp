#include "match/board/parts/generated_sprites.h"

#include "engine/graphics/image.h"

namespace match {
namespace {

// A square picture, white where `isInside` says so of a place counted from its middle.
template <class Inside>
engine::Sprite& Draw(const char* name, int side, Inside isInside, base::Vec2 pivot = {0.5f, 0.5f}) {
  engine::Image image(side, side);
  for (int y = 0; y < side; ++y)
    for (int x = 0; x < side; ++x) std::fill_n(image.At(x, y), 4, isInside(x - side / 2, y - side / 2) ? 255 : 0);
  auto* texture = new engine::Texture(name, std::move(image));  // as long as the program runs
  return *new engine::Sprite(texture, pivot, static_cast<float>(side));
}

}  // namespace

engine::Ref<engine::Sprite> CircleSprite() {
  static engine::Sprite& sprite = Draw("circle", 64, [](int x, int y) { return x * x + y * y < 30 * 30; });
  return sprite;
}

engine::Ref<engine::Sprite> DiamondSprite() {
  static engine::Sprite& sprite = Draw("diamond", 32, [](int x, int y) { return std::abs(x) + std::abs(y) < 14; });
  return sprite;
}

engine::Ref<engine::Sprite> ArrowheadSprite() {
  static engine::Sprite& sprite = Draw("arrowhead", 32, [](int x, int y) { return 2 * std::abs(y) <= 16 - x; }, {0, 0.5f});
  return sprite;
}

}  // namespace match
