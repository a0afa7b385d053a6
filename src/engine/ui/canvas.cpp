/*
 * Fits root canvases to the screen and converts points between screen pixels and the local space
 * of rectangles. Fit scales a root so that world units become pixels, which lets the conversions
 * work with plain world matrices. Nested canvases are left as they are, since they follow their
 * root.
 */
#include "engine/ui/canvas.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/graphics/screen.h"
#include "engine/objects/world.h"
#include "engine/ui/canvases.h"
#include "engine/ui/pointers.h"

namespace engine {

void Canvas::Enabled() {
  world().System<Canvases>();
  world().System<Pointers>();
  Fit();
}

bool Canvas::IsRoot() const {
  const Object* parent = object().Parent();
  return !parent || !parent->InParents<Canvas>(Inactive::Include);
}

Canvas& Canvas::Root() {
  Canvas* root = this;
  for (Object* at = &object(); at; at = at->Parent())
    if (Canvas* found = at->Get<Canvas>()) root = found;
  return *root;
}

float Canvas::PixelsPerUnit() const {
  Vec2 screen = CurrentScreen().size;
  float wide = screen.x / std::max(reference.x, 1.0f), high = screen.y / std::max(reference.y, 1.0f), factor = 1;
  // Blending logarithms lets opposite deviations cancel out: a screen twice as wide and half as
  // high as the reference gives exp2(0) = 1 at match 0.5, where a plain average would give 1.25.
  if (scaling == Scaling::Match) factor = std::exp2(std::lerp(std::log2(wide), std::log2(high), match));
  if (scaling == Scaling::Expand) factor = std::min(wide, high);
  return std::max(factor, 0.01f);
}

void Canvas::Fit() {
  if (!IsRoot()) return;
  Vec2 screen = CurrentScreen().size;
  float factor = PixelsPerUnit();
  Transform& place = transform();
  const Object* parent = object().Parent();
  // Dividing by the parent's scale leaves the root with a world scale of factor: for factor 2
  // under a parent scaled by 4, the local scale is 0.5.
  base::Vec3 around = parent ? parent->transform().Scale() : base::Vec3{1, 1, 1};
  place.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  place.SetPivot({0.5f, 0.5f});
  // A 3840 x 2160 screen with the default reference has factor 2, so the root measures 1920 x 1080
  // units.
  place.SetSizeDelta(screen / factor);
  place.SetLocalScale({factor / around.x, factor / around.y, factor / around.z});
  place.SetPosition({screen / 2, place.Position().z});
}

Canvas* CanvasOf(Part part) { return part ? part->InParents<Canvas>(Inactive::Include) : nullptr; }

std::optional<Vec2> ScreenToLocal(Part rectangle, Vec2 pixel) {
  if (!rectangle) return std::nullopt;
  Affine toScreen = rectangle->transform().ToWorld().Flat();
  // A rectangle scaled to nothing or turned edge-on has no inverse.
  if (std::abs(toScreen.Determinant()) < 1e-12f) return std::nullopt;
  return toScreen.Inverse().Apply(pixel);
}

bool ContainsPixel(Part rectangle, Vec2 pixel) {
  auto point = ScreenToLocal(rectangle, pixel);
  return point && rectangle->transform().Rect().Contains(*point);
}

// What is hidden by a scale of 0 has no way through the world, only up through its parents.
Vec2 LocalToLocal(Part from, Vec2 point, Part to) {
  if (!from || !to) return point;
  if (auto found = ScreenToLocal(to, from->transform().ToWorld().Apply(point))) return *found;
  // The walk below ends only at an ancestor, so without one the answer is the origin.
  if (!from->IsInside(*to.Get())) return {};
  for (const Object* at = from.Get(); at != to.Get(); at = at->Parent()) {
    const Transform& place = at->transform();
    float radians = place.LocalRotation().z * std::numbers::pi_v<float> / 180;
    point = Affine::From(place.LocalPosition().Flat(), radians, place.LocalScale().Flat()).Apply(point);
  }
  return point;
}

}  // namespace engine
