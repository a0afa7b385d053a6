/*
 * Turns the pointer's place on a track into a value, and the value into anchors of the handle and
 * fill. PointerDown notes where the handle was taken, then it and Drag go through Follow to Set,
 * which tells the listeners if the value changed. Late shows the value again, so one written
 * straight into the field is seen as well.
 */
#include "engine/ui/slider.h"

#include <cmath>

#include "base/maths.h"
#include "engine/ui/canvas.h"

namespace engine {
namespace {

// How far along a rectangle the point lies, from 0 to 1.
float PartAt(Part track, Vec2 pixel, bool isVertical) {
  Rect rect = track->transform().Rect();
  // A pixel that can't be placed on the track counts as its start.
  Vec2 at = ScreenToLocal(track, pixel).value_or(rect.Min()) - rect.Min();
  float length = isVertical ? rect.height : rect.width;
  return length > 0 ? base::Clamp01((isVertical ? at.y : at.x) / length) : 0;
}

void SetAnchors(Part part, float from, float to, bool isVertical) {
  if (!part) return;
  Transform& place = part->transform();
  Vec2 min = place.AnchorMin(), max = place.AnchorMax();
  (isVertical ? min.y : min.x) = from;
  (isVertical ? max.y : max.x) = to;
  place.SetAnchors(min, max);
}

Vec2 GripOn(Part handle, Vec2 pixel) {
  // A press beside the handle gives no grip, so the handle's middle jumps to the pointer; one on
  // it keeps its distance.
  if (!handle || !ContainsPixel(handle, pixel)) return {};
  return pixel - handle->transform().ToWorld().Apply(handle->transform().Rect().Center());
}

bool Counts(const Selectable& control, const PointerEvent& event) {
  return control.CanInteract() && (event.IsTouch() || event.pointer == -1);
}

// Anchors are parts of the parent's rectangle, so the pointer has to be measured along the same
// one.
Object& TrackOf(Part handle, Object& control) { return handle && handle->Parent() ? *handle->Parent() : control; }

}  // namespace

// --- slider ---

float Slider::InRange(float wanted) const { return base::Clamp(isWhole ? std::round(wanted) : wanted, min, max); }

void Slider::Set(float wanted) {
  wanted = InRange(wanted);
  if (wanted == value) return;
  value = wanted;
  Show();
  // The action may destroy this slider, so the reference is checked before its event is touched.
  Ref<Slider> self = *this;
  change.Call(object());
  if (self) changed.Raise(value);
}

void Slider::Show() {
  // A value written from outside may be out of range, so it is limited for showing only. From 10
  // to 30, a value of 15 stands at 0.25.
  float part = max > min ? (InRange(value) - min) / (max - min) : 0;
  SetAnchors(fill, 0, part, isVertical);
  SetAnchors(handle, part, part, isVertical);
}

void Slider::Enabled() {
  Selectable::Enabled();
  Show();
}

void Slider::Late() {
  Selectable::Late();
  Show();
}

void Slider::PointerDown(PointerEvent& event) {
  Selectable::PointerDown(event);
  _grip = GripOn(handle, event.position);
  Follow(event);
}

void Slider::Drag(PointerEvent& event) { Follow(event); }

void Slider::Follow(PointerEvent& event) {
  if (!Counts(*this, event)) return;
  Object& track = TrackOf(handle ? handle : fill, object());
  Set(min + (max - min) * PartAt(track, event.position - _grip, isVertical));
}

void SetValue(Ref<Slider> slider, float value) {
  if (slider) slider->value = value;
}

// --- scrollbar ---

void Scrollbar::Set(float wanted) {
  wanted = base::Clamp01(wanted);
  if (wanted == value) return;
  value = wanted;
  Show();
  changed.Raise(value);
}

void Scrollbar::Show() {
  // With part 0.25 and value 0.5, the handle reaches from 0.375 to 0.625.
  float length = base::Clamp(part, 0.05f, 1.0f), from = base::Clamp01(value) * (1 - length);
  SetAnchors(handle, from, from + length, isVertical);
}

void Scrollbar::Enabled() {
  Selectable::Enabled();
  Show();
}

void Scrollbar::Late() {
  Selectable::Late();
  Show();
}

void Scrollbar::PointerDown(PointerEvent& event) {
  Selectable::PointerDown(event);
  _grip = GripOn(handle, event.position);
  Follow(event);
}

void Scrollbar::Drag(PointerEvent& event) { Follow(event); }

void Scrollbar::Follow(PointerEvent& event) {
  float length = base::Clamp(part, 0.05f, 1.0f);
  if (!Counts(*this, event) || length >= 1) return;
  float middle = PartAt(TrackOf(handle, object()), event.position - _grip, isVertical);
  // This undoes the sum in Show: a middle of 0.5 with length 0.25 gives 0.375 / 0.75 = 0.5. Length
  // 1 has returned above, as it would divide by zero.
  Set((middle - length / 2) / (1 - length));
}

}  // namespace engine
