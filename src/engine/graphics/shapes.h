#pragma once
// Sprites and lines as triangles.

#include <span>

#include "engine/graphics/mesh.h"
#include "engine/graphics/sprite.h"

namespace engine {

// The whole picture over the rectangle. Materials that shine beyond it want a margin, a fraction of its size.
void AddSprite(Mesh& mesh, const Sprite& sprite, const Rect& rect, Color color = {}, float margin = 0);
float MarginOf(Ref<Material> material);

// Its borders keep their size, `scale` units a pixel, and the rest stretches. Borders that don't fit shrink.
void AddSliced(Mesh& mesh, const Sprite& sprite, const Rect& rect, float scale, Color color = {},
               bool withMiddle = true);

struct LinePoint {
  Vec2 place;
  float width;
  Color color;
};
// Round corners and ends; see-through lines don't darken where they bend. For the "Line" shader, which smooths the
// edges.
void AddLine(Mesh& mesh, std::span<const LinePoint> points, bool roundEnds = true);
Material& LineMaterial();

}  // namespace engine
