/*
 * Converts between world places, target pixels and fractions of the target. ToScreen is the base
 * of it: the other conversions use it or its inverse, so they agree on position, angle and aspect.
 */
#include "engine/graphics/camera.h"

#include <algorithm>
#include <numbers>

#include "engine/graphics/painter.h"
#include "engine/graphics/texture_memory.h"
#include "engine/objects/listing.h"

namespace engine {

Camera* Camera::Main(World& world) {
  for (Camera* camera : world.System<Listing<Camera>>().All())
    if (!camera->target) return camera;
  return nullptr;
}

Vec2 Camera::TargetSize() const { return target ? target->Size() : CurrentScreen().size; }

float Camera::Aspect() const {
  Vec2 pixels = TargetSize();
  // A height below one pixel counts as 1, so an empty target causes no division by zero.
  return aspect > 0 ? aspect : pixels.x / std::max(pixels.y, 1.0f);
}

Rect Camera::Seen() const {
  Vec2 half{size * Aspect(), size}, at = transform().Position().Flat();
  return {at.x - half.x, at.y - half.y, 2 * half.x, 2 * half.y};
}

Affine Camera::ToScreen() const {
  Vec2 pixels = TargetSize();
  // The floor keeps the scale finite at size 0. With size 5 and 1000 pixels of height, a world
  // unit is 100 pixels high.
  float height = std::max(size, 1e-4f) * 2;
  Vec2 scale{pixels.x / (height * Aspect()), pixels.y / height};
  Affine toCamera =
      Affine::From(transform().Position().Flat(), transform().Angle() * std::numbers::pi_v<float> / 180, {1, 1})
          .Inverse();
  // The right side applies first: the place is taken into the camera's space, then scaled and
  // moved by half the target, so the camera's own position lands in the middle.
  return Affine{scale.x, 0, 0, scale.y, pixels.x / 2, pixels.y / 2} * toCamera;
}

Vec2 Camera::WorldToViewport(Vec2 place) const {
  Vec2 pixel = WorldToScreen(place), all = TargetSize();
  return {pixel.x / all.x, pixel.y / all.y};
}
Vec2 Camera::ViewportToWorld(Vec2 part) const { return ScreenToWorld(part * TargetSize()); }

void Camera::Render() {
  TextureMemory::Keeping picture;
  world().System<Painter>().Draw(*this);
}

}  // namespace engine
