/*
 * Derives a camera's depth and orthographic size from the aspect ratio of the screen, along a line
 * through the configured points. The first values apply at once; later changes of the aspect set
 * new targets, which Frame approaches step by step. The size is left alone where a
 * CameraController sits on the same object, which reads the wanted size instead.
 */
#include "match/board/ground/camera_adaptateur_sprite_world.h"

#include <algorithm>

#include "base/maths.h"
#include "engine/graphics/camera.h"
#include "engine/objects/world.h"
#include "match/board/ground/camera_controller.h"

namespace match {
namespace {

constexpr float closeEnough = 0.001f;

float ScreenAspect() { return engine::CurrentScreen().size.x / engine::CurrentScreen().size.y; }

float Evaluate(const std::vector<RatioZPair>& points, float RatioZPair::*value, float aspect) {
  // Callers rule out an empty list. One point has no line, so its value holds for every aspect.
  if (points.size() == 1) return points[0].*value;
  // Sorts a copy, as the points may be configured in any order.
  std::vector<RatioZPair> sorted = points;
  std::ranges::sort(sorted, {}, &RatioZPair::aspectRatio);
  auto right = std::ranges::lower_bound(sorted, aspect, {}, &RatioZPair::aspectRatio);
  // Keeps a point on both sides, so aspects beyond the ends continue the outermost line. With the
  // default points an aspect of 1 lies 0.36 of the way from the first to the second, giving a size
  // of 10.56.
  right = base::Clamp(right, sorted.begin() + 1, sorted.end() - 1);
  const RatioZPair &a = right[-1], &b = *right;
  // Two points with the same aspect would lead to a division by zero.
  if (a.aspectRatio == b.aspectRatio) return a.*value;
  return a.*value + (b.*value - a.*value) * (aspect - a.aspectRatio) / (b.aspectRatio - a.aspectRatio);
}

// A part of the way, each frame.
float Approach(float value, float target, float part) {
  // At 60 frames a second and a speed of 5, each frame covers about a twelfth of what is left.
  return std::abs(value - target) > closeEnough ? base::Lerp(value, target, part) : value;
}

}  // namespace

float CameraAdaptateurSpriteWorld::EvaluateZ(float aspect) const {
  return ratioPoints.empty() ? transform().LocalPosition().z : Evaluate(ratioPoints, &RatioZPair::cameraZ, aspect);
}

float CameraAdaptateurSpriteWorld::EvaluateOrthoSize(float aspect) const {
  if (!ratioPoints.empty()) return Evaluate(ratioPoints, &RatioZPair::orthoSize, aspect);
  const engine::Camera* camera = object().Get<engine::Camera>();
  return camera ? camera->size : 5;
}

float CameraAdaptateurSpriteWorld::TargetOrthoSize() const {
  // With points the size is worked out on the spot, so it is right even before Started. Without
  // them EvaluateOrthoSize would return the camera's present size, so the one stored by Aim is
  // used.
  return ratioPoints.empty() ? _targetOrthoSize : EvaluateOrthoSize(ScreenAspect());
}

void CameraAdaptateurSpriteWorld::Aim() {
  _lastAspect = ScreenAspect();
  _targetZ = EvaluateZ(_lastAspect);
  _targetOrthoSize = EvaluateOrthoSize(_lastAspect);
}

void CameraAdaptateurSpriteWorld::Started() {
  Aim();
  Vec3 place = transform().LocalPosition();
  transform().SetLocalPosition({place.x, place.y, _targetZ});
  if (auto* camera = object().Get<engine::Camera>(); camera && _targetOrthoSize > 0) camera->size = _targetOrthoSize;
}

void CameraAdaptateurSpriteWorld::Frame() {
  if (std::abs(ScreenAspect() - _lastAspect) > closeEnough) Aim();
  float part = lerpSpeed * world().clock().delta;
  Vec3 place = transform().LocalPosition();
  transform().SetLocalPosition({place.x, place.y, Approach(place.z, _targetZ, part)});
  auto* camera = object().Get<engine::Camera>();
  // Where a controller sits beside it, that one owns the size.
  if (camera && _targetOrthoSize > 0 && !object().Get<CameraController>())
    camera->size = Approach(camera->size, _targetOrthoSize, part);
}

}  // namespace match
