#pragma once
// Borrows the camera while a room is shown: the wheel and two fingers zoom it, never beyond the room's walls.

#include "engine/graphics/camera.h"
#include "features/common.h"
#include "features/throne_room/view/platform_framing.h"
#include "match/board/ground/camera_adaptateur_sprite_world.h"

namespace features {

class ThroneRoomZoom : public Component {
 public:
  // Factors of the camera's size: above 1 more is seen.
  float maxZoomOut = 1.45f, wheelStep = 0.12f;
  float smoothing = 12;  // a second
  float mobileStartZoom = 0.8f;
  bool mobileFitPlatform = true;
  float mobileFrameMargin = 0.06f;
  FIELDS(ThroneRoomZoom, maxZoomOut, wheelStep, smoothing, mobileStartZoom, mobileFitPlatform, mobileFrameMargin)

  void Begin(Ref<engine::Camera> camera, std::optional<Rect> room, std::optional<Rect> platform = {},
             const std::optional<ThroneFreeArea>& free = {});
  void End();  // leaves it as it was found; on a screen of another shape, as it would be found there
  void ShowLeftOf(float pixel, float place);  // what lies there in the world: on a phone the view moves aside
  float MinZoom() const;
  float MaxZoom() const;

  void Frame() override;

 private:
  PlatformFraming Framing() const;
  bool RestsAtAdapter() const { return _fitZoom <= 0 && MinZoom() == 1; }
  void TakeCamera();
  void Aim(Vec2 position, float size);
  void Apply();
  void ReadWheel();
  void ReadPinch();
  void SetTarget(float zoom);

  Ref<engine::Camera> _cam;  // none while it has not begun
  Ref<match::CameraAdaptateurSpriteWorld> _adapter;
  bool _adapterWasEnabled = false;
  Vec2 _origPos, _basePos;
  float _origSize = 0, _baseSize = 0;
  std::optional<Rect> _room;
  float _fitZoom = 0, _zoom = 1, _targetZoom = 1;
  float _aside = 0, _targetAside = 0;
  float _pinchStart = 0, _pinchZoomStart = 0;
};

}  // namespace features
