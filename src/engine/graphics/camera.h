#pragma once
// Looks at a world from the front and shows it on the screen or in a picture. Any number of them, each with its own
// part of the world.

#include "engine/graphics/render_texture.h"
#include "engine/graphics/screen.h"
#include "engine/objects/component.h"

namespace engine {

struct Camera : Component {
  float size = 5;               // half the height of what it shows, in world units
  float aspect = 0;             // width by height; 0: that of the screen or the target
  Ref<RenderTexture> target;    // none: the screen
  std::int32_t mask = -1;       // a bit for each layer of objects that it sees
  std::int32_t order = 0;       // those with a target come first, then by this
  bool clears = true;
  Color background{0, 0, 0, 1};
  FIELDS(Camera, size, aspect, target, mask, order, clears, background)

  static Camera* Main(World& world);  // the first that draws on the screen

  bool Sees(int layer) const { return mask >> layer & 1; }
  Vec2 TargetSize() const;      // in pixels
  float Aspect() const;
  Rect Seen() const;            // of the world, turned cameras aside

  // Pixels from the lower left corner; viewport places are fractions of the target.
  Affine ToScreen() const;
  Vec2 WorldToScreen(Vec2 place) const { return ToScreen().Apply(place); }
  Vec2 ScreenToWorld(Vec2 pixel) const { return ToScreen().Inverse().Apply(pixel); }
  Vec2 WorldToViewport(Vec2 place) const;
  Vec2 ViewportToWorld(Vec2 part) const;

  void Render();                // now, beside what the frame does by itself
};

}  // namespace engine
