#pragma once
// A part of a texture with what is known about drawing it.

#include <string>

#include "engine/graphics/texture.h"

namespace engine {

// One number for each side: borders, paddings, margins, softness.
struct Edges {
  float left = 0, bottom = 0, right = 0, top = 0;
  FIELDS(Edges, left, bottom, right, top)

  constexpr float Width() const { return left + right; }
  constexpr float Height() const { return bottom + top; }
  constexpr Rect Inside(const Rect& r) const {
    return {r.x + left, r.y + bottom, r.width - Width(), r.height - Height()};
  }
  friend constexpr bool operator==(const Edges&, const Edges&) = default;
};

// Belongs to the asset store, or to whoever made it at run time.
struct Sprite : Asset {
  std::string name;
  Ref<Texture> texture;
  Rect pixels;               // in the texture, from its lower left corner
  Vec2 size;                 // the whole picture; packing cuts off its empty rim
  Vec2 offset;               // of `pixels` in the whole picture
  Vec2 pivot{0.5f, 0.5f};    // a fraction of the size
  float pixelsPerUnit = 100;
  Edges border;              // the parts that keep their size when stretched, in pixels

  Sprite() = default;
  Sprite(Ref<Texture> texture, Vec2 pivot = {0.5f, 0.5f}, float pixelsPerUnit = 100, Edges border = {});

  bool HasBorder() const { return border != Edges{}; }
  Vec2 WorldSize() const { return size / pixelsPerUnit; }
  Rect WorldRect() const;    // around the pivot
  Rect Uv() const;           // of `pixels`, as fractions of the texture
  Rect UvOf(const Rect& part) const;  // of a part of the whole picture
};

}  // namespace engine
