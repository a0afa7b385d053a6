#pragma once
// The map covers the screen, and the player may look closer.

#include "menu/common.h"

namespace menu {

class MapBackgroundFitter : public Component {
 public:
  static constexpr bool needsRectangle = true;
  Ref<Object> fitArea;           // none: its parent
  Ref<Picture> backgroundImage;  // gives the map's form; none: its own rectangle does
  bool matchSpriteAspect = true;
  FIELDS(MapBackgroundFitter, (fitArea, MayMiss), (backgroundImage, MayMiss), matchSpriteAspect)

  float BaseScale() const { return _baseScale; }
  float ZoomMultiplier() const { return _zoomMultiplier; }
  void SetZoomMultiplier(float multiplier);

  void Enabled() override { Fit(); }
  void Late() override;
  void Resized() override { Fit(); }

 private:
  const Object* Area() const { return fitArea ? fitArea.Get() : object().Parent(); }
  void Fit();

  Vec2 _lastFitSize, _lastDesignSize;
  float _zoomMultiplier = 1, _baseScale = 1;
};

// By wheel or pinch; what is under the pointer stays there.
class MapZoomController : public Component, public engine::ScrollHandler {
 public:
  Ref<MapBackgroundFitter> fitter;  // none: the one on or above it
  float minZoom = 1, maxZoom = 2.5f, wheelZoomStep = 0.12f, pinchZoomSpeed = 0.004f;
  FIELDS(MapZoomController, (fitter, MayMiss), minZoom, maxZoom, wheelZoomStep, pinchZoomSpeed)
  OPERATIONS(MapZoomController, ResetZoom)

  float Zoom() const { return _zoom; }
  void ResetZoom();

  void Enabled() override;
  void Frame() override;
  void Scroll(engine::PointerEvent& event) override;

 private:
  void ApplyZoom(float target, std::optional<Vec2> focus = {});
  void FollowFingers(Vec2 before);

  float _zoom = 1, _lastPinchDistance = 0;
  Vec2 _middle, _place;  // of the fingers, and of the map
};

}  // namespace menu
