#pragma once
// Cuts off what lies below it and beyond its rectangle. Clips lie inside others, turned as they like; pointers hit
// nothing that they hide.

#include "engine/graphics/batch.h"
#include "engine/objects/component.h"

namespace engine {

// A graphic whose outline can cut others: <picture clip="shape" sprite="icons/disc"/>.
struct ClipShape {
  virtual void Shape(ClipArea& area) const = 0;

 protected:
  ~ClipShape() = default;
};

enum class ClipBy { Rectangle, Shape };
ENUM(ClipBy, Rectangle, Shape)

struct Clip : Component {
  static constexpr bool needsRectangle = true;
  static constexpr std::string_view attribute = "clip";
  ClipBy clip = ClipBy::Rectangle;  // Shape: by the graphic beside it, whether that one is visible or not
  Edges padding;                    // moves the edges inwards
  Edges softness;                   // how far they fade inwards
  FIELDS(Clip, clip, padding, softness)

  ClipArea Area() const;
  bool Contains(Vec2 pixel) const;  // of its rectangle
};

}  // namespace engine
