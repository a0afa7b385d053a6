/*
 * Works out where a sprite lies around its pivot and in its texture.
 */
#include "engine/graphics/sprite.h"

namespace engine {

Sprite::Sprite(Ref<Texture> picture, Vec2 pivot, float pixelsPerUnit, Edges border)
    : texture(picture), pivot(pivot), pixelsPerUnit(pixelsPerUnit), border(border) {
  if (!picture) return;
  name = picture->Name();
  size = picture->Size();
  pixels = {0, 0, size.x, size.y};
}

Rect Sprite::WorldRect() const {
  Vec2 all = WorldSize();
  return {-pivot.x * all.x, -pivot.y * all.y, all.x, all.y};
}

Rect Sprite::Uv() const { return UvOf({offset.x, offset.y, pixels.width, pixels.height}); }

// `part` is in pixels of the whole picture, before its rim was cut off. With pixels.x 100 and
// offset.x 10, a part at 10 starts at texel 100.
Rect Sprite::UvOf(const Rect& part) const {
  if (!texture) return {};
  Vec2 all = texture->Size();
  return {(pixels.x - offset.x + part.x) / all.x, (pixels.y - offset.y + part.y) / all.y, part.width / all.x,
          part.height / all.y};
}

}  // namespace engine
