/*
 * Takes the camera from its adapter while a room is shown, zooms and shifts it, and hands it back
 * in End. Begin sets the base position and size, and the zoom is a factor of that size. Wheel and
 * pinch move only the target; Frame eases towards it, and Apply keeps the result within the room.
 * At zoom 1 with nothing fitted, the adapter holds the camera again.
 */
#include "features/throne_room/view/throne_room_zoom.h"

#include "base/maths.h"
#include "content/device/device_platform.h"
#include "engine/ui/devices.h"
#include "engine/ui/pointers.h"
#include "features/throne_room/editing/throne_drag_controller.h"

namespace features {
namespace {

using content::DevicePlatform, engine::Input;

bool IsNear(float a, float b) { return std::abs(a - b) < 0.0005f; }

}  // namespace

void ThroneRoomZoom::Begin(Ref<engine::Camera> camera, std::optional<Rect> room, std::optional<Rect> platform,
                           const std::optional<ThroneFreeArea>& free) {
  if (!camera) return;
  _cam = camera;
  _adapter = camera->object().Get<match::CameraAdaptateurSpriteWorld>();
  _adapterWasEnabled = _adapter && _adapter->IsEnabled();
  _origPos = _basePos = camera->transform().Position().Flat();
  _origSize = _baseSize = camera->size;
  _room = room;
  // Cleared before MinZoom and RestsAtAdapter are asked, since a fit left from an earlier room
  // would answer for this one.
  _fitZoom = _aside = _targetAside = 0;
  if (DevicePlatform::IsMobile() && mobileFitPlatform && platform && free) {
    // Framing reads the camera, the base size and the room, so those are set above.
    PlatformFraming::Shot shot = Framing().Fit(*platform, mobileFrameMargin, *free);
    _basePos = shot.position;
    _fitZoom = shot.zoom;
  }
  _zoom = _targetZoom = MinZoom();
  if (RestsAtAdapter()) return;
  if (_adapter) _adapter->SetEnabled(false);
  Apply();
}

void ThroneRoomZoom::End() {
  if (!_cam) return;
  // The adapter's size suits the screen as it is now; the size found in Begin serves if the
  // adapter was off or names none.
  float ofScreen = _adapterWasEnabled && _adapter ? _adapter->TargetOrthoSize() : 0;
  Aim(_origPos, ofScreen > 0 ? ofScreen : _origSize);
  if (_adapter) _adapter->SetEnabled(_adapterWasEnabled);
  _cam = nullptr;
}

void ThroneRoomZoom::ShowLeftOf(float pixel, float place) {
  if (!_cam) return;
  // The world x now seen at that pixel, reckoned from the base so that repeated calls do not add
  // up. Pixel 750 of 1000 lies half a half-width right of the base: with a half-width of 10 that
  // is 5, and a place at 7 moves the view by 2.
  float seenTo = _basePos.x + (2 * pixel / _cam->TargetSize().x - 1) * _baseSize * _zoom * _cam->Aspect();
  _targetAside = std::max(0.0f, place - seenTo);
}

float ThroneRoomZoom::MinZoom() const {
  if (_fitZoom > 0) return _fitZoom;
  return DevicePlatform::IsMobile() ? base::Clamp(mobileStartZoom, 0.5f, 1.0f) : 1;
}

// With a base size of 5, a room 12 high allows 1.2. The result never falls below 1, even in a room
// smaller than the view, which InsideRoom then centres.
float ThroneRoomZoom::MaxZoom() const {
  if (!_room || !_cam || _baseSize <= 0) return std::max(1.0f, maxZoomOut);
  float byHeight = _room->height / 2 / _baseSize;
  float byWidth = _room->width / 2 / (_baseSize * std::max(0.1f, _cam->Aspect()));
  return std::max(1.0f, std::min({maxZoomOut, byHeight, byWidth}));
}

PlatformFraming ThroneRoomZoom::Framing() const {
  Vec2 screen = _cam->TargetSize();
  return {{std::max(1.0f, screen.x), std::max(1.0f, screen.y)},
          std::max(0.1f, _cam->Aspect()),
          _baseSize,
          MaxZoom(),
          _room};
}

void ThroneRoomZoom::Frame() {
  if (!_cam) return;
  // While a champion is being dragged, wheel and fingers do not zoom.
  if (auto* carrier = ThroneDragController::Current(); !carrier || !carrier->IsDragging()) {
    ReadWheel();
    ReadPinch();
  }
  if (RestsAtAdapter() && IsNear(_zoom, _targetZoom) && IsNear(_zoom, 1)) {
    // The camera is handed back once; later frames leave here because the adapter is on.
    if (!_adapterWasEnabled || !_adapter || _adapter->IsEnabled()) return;
    Aim(_basePos, _baseSize);
    return _adapter->SetEnabled(true);
  }
  TakeCamera();
  // Makes the easing independent of the frame rate: at 12 a second, a frame of 1/60 covers about
  // 18 percent of the way, and two half frames cover as much.
  float part = 1 - std::exp(-smoothing * static_cast<float>(engine::Time().realDelta));
  _zoom = base::Lerp(_zoom, _targetZoom, part);
  _aside = base::Lerp(_aside, _targetAside, part);
  if (IsNear(_zoom, _targetZoom)) _zoom = _targetZoom;
  Apply();
}

void ThroneRoomZoom::TakeCamera() {
  if (!_adapter || !_adapter->IsEnabled()) return;
  // The adapter may have changed the camera while it held it, so the base is read anew before it
  // is switched off.
  _baseSize = _cam->size;
  _basePos = _cam->transform().Position().Flat();
  _adapter->SetEnabled(false);
}

void ThroneRoomZoom::Aim(Vec2 position, float size) {
  _cam->size = size;
  _cam->transform().SetPosition({position, _cam->transform().Position().z});
}

void ThroneRoomZoom::Apply() { Aim(Framing().InsideRoom({_basePos + Vec2{_aside, 0}, _zoom}), _baseSize * _zoom); }

void ThroneRoomZoom::SetTarget(float zoom) { _targetZoom = base::Clamp(zoom, MinZoom(), MaxZoom()); }

void ThroneRoomZoom::ReadWheel() {
  float turn = Input().Wheel().y;
  if (std::abs(turn) <= 0.01f || engine::IsOverUi(world(), Input().MousePosition())) return;
  // Multiplying one way and dividing the other lets a turn back undo a turn, short of the limits.
  SetTarget(turn < 0 ? _targetZoom * (1 + wheelStep) : _targetZoom / (1 + wheelStep));
}

void ThroneRoomZoom::ReadPinch() {
  std::span<const engine::Touch> touches = Input().Touches();
  float distance = (touches[0].position - touches[1].position).Length();
  if (!touches[0].press.isHeld || !touches[1].press.isHeld) {
    _pinchStart = 0;
  } else if (_pinchStart <= 0) {
    _pinchStart = distance;
    _pinchZoomStart = _targetZoom;
  } else if (distance > 1) {
    // Fingers 100 apart at zoom 1.2 and then 200 apart give 0.6, before SetTarget clamps it.
    SetTarget(_pinchStart * _pinchZoomStart / distance);
  }
}

}  // namespace features
