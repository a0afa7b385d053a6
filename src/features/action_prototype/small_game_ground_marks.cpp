/*
 * Draws two marks on the ground from simple shapes: one that closes in on a point and one that
 * fills up until something lands. Show creates the object and sets its fields, and Started builds
 * the children from them, so the fields must be set before Started runs. The click marker destroys
 * itself once it has closed; the telegraph stays, filled, until FadeOut is called or its owner
 * removes it.
 */
#include "features/action_prototype/small_game_ground_marks.h"

#include <numbers>

#include "base/maths.h"
#include "features/action_prototype/small_game_shapes.h"
#include "ui/motion/ease.h"

namespace features {

using Shapes = SmallGameShapes;

SmallGameClickMarker& SmallGameClickMarker::Show(Vec2 position, std::optional<Color> tint) {
  auto& marker = Shapes::CreateAt("ClickMarker", position).Add<SmallGameClickMarker>();
  marker.color = tint.value_or(marker.color);
  return marker;
}

void SmallGameClickMarker::Started() {
  // The squash sits on the parent, so the children can be placed on a plain circle and still look
  // flat on the ground.
  transform().SetLocalScale({1, SmallGameGrid::GroundSquash, 1});
  for (std::size_t i = 0; std::cmp_less(i, arrowCount); ++i) {
    Object& arrow = object().AddChild("Arrow_" + std::to_string(i));
    _arrows.push_back(Shapes::Show(arrow, Shapes::MarkerArrow(), color, sortingOrder));
    // For a shape drawn pointing up, 90 degrees more than its place on the circle turns it to the
    // middle.
    SetAngle(arrow, DegreesOfArrow(i) + 90);
    SetScale(arrow, arrowSize);
  }
  _ring = Shapes::Show(object().AddChild("Ring"), Shapes::MarkerRing(), color, sortingOrder - 1);
  Start(CloseIn());
}

Sequence SmallGameClickMarker::CloseIn() {
  co_await engine::Tween(duration, [this](float t) { Animate(t); });
  Destroy(object());
}

float SmallGameClickMarker::DegreesOfArrow(std::size_t index) const {
  // Four arrows stand at 45, 135, 225 and 315 degrees.
  return 360.0f / static_cast<float>(arrowCount) * static_cast<float>(index) + 45;
}

void SmallGameClickMarker::Animate(float t) {
  constexpr float fadesFrom = 0.6f;
  // Opaque as the colour allows until t = 0.6, then fading evenly: half at 0.8, nothing at 1.
  float closed = ui::Ease::OutQuad(t), alpha = color.a * base::Clamp01((1 - t) / (1 - fadesFrom));
  for (std::size_t i = 0; i < _arrows.size(); ++i) {
    float angle = DegreesOfArrow(i) * std::numbers::pi_v<float> / 180;
    SetPosition(_arrows[i], Vec2{std::cos(angle), std::sin(angle)} * base::Lerp(startRadius, endRadius, closed));
    engine::SetAlpha(_arrows[i], alpha);
  }
  SetScale(_ring, base::Lerp(ringStartScale, ringEndScale, closed));
  engine::SetAlpha(_ring, alpha);
}

// --- where something will land ---

SmallGameTelegraphCircle& SmallGameTelegraphCircle::Show(Vec2 position, float radius, float fillDuration) {
  auto& telegraph = Shapes::CreateAt("Telegraph", position).Add<SmallGameTelegraphCircle>();
  telegraph.radius = radius;
  telegraph.fillDuration = fillDuration;
  return telegraph;
}

void SmallGameTelegraphCircle::Started() {
  transform().SetLocalScale({1, groundSquash, 1});
  Color strong = color.WithAlpha(std::min(1.0f, 2 * color.a));
  _border = Shapes::Show(object().AddChild("Border"), Shapes::Border(), strong, sortingOrder + 1);
  _fill = Shapes::Show(object().AddChild("Fill"), Shapes::Disc(), color, sortingOrder);
  // The scale is a width, hence twice the radius.
  SetScale(_border, radius * 2);
  SetScale(_fill, 0);
}

void SmallGameTelegraphCircle::Frame() {
  _elapsed += engine::Time().delta;
  // After 0.25 seconds of 1 the fill is a quarter as wide as the border; with no duration it is
  // full at once.
  SetScale(_fill, radius * 2 * (fillDuration > 0 ? base::Clamp01(_elapsed / fillDuration) : 1));
}

void SmallGameTelegraphCircle::FadeOut(float fadeDuration) {
  // Ends a fade already under way, so that two do not set the same alphas.
  StopSequences();
  Start(Fade(fadeDuration));
}

Sequence SmallGameTelegraphCircle::Fade(float seconds) {
  // Starting from the present alphas avoids a jump when a fade is begun again halfway.
  float border = _border ? _border->color.a : 0, fill = _fill ? _fill->color.a : 0;
  co_await engine::Tween(seconds, [this, border, fill](float t) {
    engine::SetAlpha(_border, border * (1 - t));
    engine::SetAlpha(_fill, fill * (1 - t));
  });
  Destroy(object());
}

}  // namespace features
