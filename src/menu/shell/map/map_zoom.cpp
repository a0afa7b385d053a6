/*
 * Scales the map until it covers its area, and multiplies that by the player's zoom. The fitter
 * owns the base scale and works it out anew when a size changes; the controller turns wheel and
 * pinch into a clamped zoom, hands it to the fitter and shifts the map so that the focus stays in
 * place.
 */
#include "menu/shell/map/map_zoom.h"

#include "engine/ui/canvas.h"
#include "engine/ui/scroll_view.h"
#include "ui/pointer/input_helper.h"

namespace menu {

void MapBackgroundFitter::Fit() {
  Vec2 area = Area() ? Area()->transform().Size() : Vec2{}, own = transform().Size();
  // An area may have no size yet. The last sizes stay as they were, so Late tries again when one
  // appears.
  if (area.x <= 0 || area.y <= 0) return;
  Vec2 picture = backgroundImage && backgroundImage->sprite ? backgroundImage->sprite->size : Vec2{};
  bool hasPicture = picture.x > 0 && picture.y > 0;
  if (hasPicture && matchSpriteAspect && own.x > 0) {
    // Keeps the width and takes the picture's form: 2000 wide with a picture of 1600 by 900 gives
    // 1125.
    float height = own.x * picture.y / picture.x;
    if (!base::Approximately(own.y, height)) transform().SetSize(own = {own.x, height});
  }
  if (own.x <= 0 || own.y <= 0) return;
  float aspect = hasPicture ? picture.x / picture.y : own.x / own.y;
  // Covers rather than fits inside. An area of 1000 by 500 has aspect 2, the map of 2000 by 1125
  // has 1.78, so the width decides: scale 0.5 gives 1000 by 562.5 and the rest hangs over.
  _baseScale = aspect < area.x / area.y ? area.x / own.x : area.y / own.y;
  SetZoomMultiplier(_zoomMultiplier);
  _lastFitSize = area;
  _lastDesignSize = own;
}

void MapBackgroundFitter::SetZoomMultiplier(float multiplier) {
  // The floor keeps the scale from reaching zero or turning the map over.
  _zoomMultiplier = std::max(multiplier, 0.01f);
  float scale = _baseScale * _zoomMultiplier;
  transform().SetLocalScale({scale, scale, 1});
}

void MapBackgroundFitter::Late() {
  if (Area() && (Area()->transform().Size() != _lastFitSize || transform().Size() != _lastDesignSize)) Fit();
}

// --- zoom ---

void MapZoomController::Enabled() {
  if (!fitter) fitter = object().InParents<MapBackgroundFitter>();
  ApplyZoom(_zoom);
}

void MapZoomController::ApplyZoom(float target, std::optional<Vec2> focus) {
  _zoom = base::Clamp(target, minZoom, maxZoom);
  if (!fitter) return;
  auto underFocus = [&] { return focus ? ScreenToLocal(fitter, *focus).value_or(Vec2{}) : Vec2{}; };
  Vec2 before = underFocus();
  fitter->SetZoomMultiplier(_zoom);
  engine::Transform& map = fitter->transform();
  // A focus 100 from the pivot at scale 1 is local point 100. At scale 2 it falls on local 50, so
  // the map moves by (50 - 100) * 2 = -100 and point 100 is under it again. Without a focus the
  // shift is zero.
  map.SetAnchoredPosition(map.AnchoredPosition() + (underFocus() - before) * map.LocalScale().x);
}

void MapZoomController::Scroll(engine::PointerEvent& event) {
  constexpr float notch = 120;
  float step = base::Clamp(event.wheel.y / notch, -2.0f, 2.0f);
  if (step != 0) ApplyZoom(_zoom * (1 + step * wheelZoomStep), event.position);
}

void MapZoomController::Frame() {
  Vec2 first, second;
  bool isPinching = ui::InputHelper::GetTouchPosition(0, first) && ui::InputHelper::GetTouchPosition(1, second);
  float distance = isPinching ? (first - second).Length() : 0;
  // Zero while there are no two fingers, so the first frame of a pinch just measures and the zoom
  // doesn't jump.
  float last = std::exchange(_lastPinchDistance, distance);
  Vec2 middle = isPinching ? (first + second) / 2 : _middle, before = std::exchange(_middle, middle);
  // Precedes the zoom, because it sets the position from the last frame's place. It also runs in
  // the frame after a finger lifts, when the middle is unchanged and the map is simply held at
  // that place.
  if (last > 0.01f) FollowFingers(before);
  if (isPinching && last > 0.01f) ApplyZoom(_zoom * (1 + (distance - last) * pinchZoomSpeed), middle);
  if (fitter) _place = fitter->transform().AnchoredPosition();
}

// Both of them: the list around the map has followed one, and would glide after it.
void MapZoomController::FollowFingers(Vec2 before) {
  Object* around = fitter ? fitter->object().Parent() : nullptr;
  auto from = ScreenToLocal(around, before), to = ScreenToLocal(around, _middle);
  if (from && to) SetPosition(fitter, _place + *to - *from);
  if (auto* list = object().InParents<engine::ScrollView>()) list->SetPosition(list->Position());  // not past its ends
}

void MapZoomController::ResetZoom() {
  ApplyZoom(minZoom);
  SetPosition(fitter ? Part(fitter) : Part(object()), {});
}

}  // namespace menu
