#pragma once
// Shows the graphics below it over the world. There, world units are the screen's pixels from its lower left corner,
// and local units those that templates are made in. A canvas inside another one keeps its scale.

#include "engine/graphics/graphic.h"
#include "engine/objects/object.h"

namespace engine {

// How a canvas follows the screen's size.
enum class Scaling { Match, Expand, Pixels };
ENUM(Scaling, Match, Expand, Pixels)

struct Canvas : Component, GraphicHost {
  static constexpr bool needsRectangle = true;
  std::int32_t order = 0;          // among all canvases; the higher one lies on top
  bool ownOrder = true;            // off: inside another canvas it is drawn, and clipped, like any part of that one
  bool takesPointer = true;
  Scaling scaling = Scaling::Match;
  Vec2 reference{1920, 1080};      // the screen that the templates were made for
  float match = 0.5f;  // 0 follows the screen's width, 1 its height; Expand always shows all of the reference
  FIELDS(Canvas, order, ownOrder, takesPointer, scaling, reference, match)

  void Enabled() override;
  bool IsRoot() const;
  Canvas& Root();
  float PixelsPerUnit() const;  // that the screen asks for
  void Fit();  // a root to the screen, in size and scale; every frame does it
};

Canvas* CanvasOf(Part part);  // the nearest one on or above it

// A point of the screen in the space of a rectangle; none for one that is seen from its edge.
std::optional<Vec2> ScreenToLocal(Part rectangle, Vec2 pixel);
bool ContainsPixel(Part rectangle, Vec2 pixel);
Vec2 LocalToLocal(Part from, Vec2 point, Part to);

}  // namespace engine
