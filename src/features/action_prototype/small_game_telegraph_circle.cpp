/*
 * Draws a warning on the ground: a border of full size and, one layer beneath it, a disc that
 * grows until it is as wide. Show creates the object and sets its size and time, Started draws
 * both shapes, Frame grows the disc, and FadeOut ends it all by destroying the object.
 */
#include "features/action_prototype/small_game_telegraph_circle.h"

#include "base/maths.h"
#include "features/action_prototype/small_game_shapes.h"

namespace features {

using Shapes = SmallGameShapes;

SmallGameTelegraphCircle& SmallGameTelegraphCircle::Show(Vec2 position, float radius, float fillDuration) {
  auto& telegraph = Shapes::CreateAt("Telegraph", position).Add<SmallGameTelegraphCircle>();
  telegraph.radius = radius;
  telegraph.fillDuration = fillDuration;
  return telegraph;
}

void SmallGameTelegraphCircle::Started() {
  transform().SetLocalScale({1, groundSquash, 1});
  // The border gets twice the alpha of the disc, capped at 1: 0.45 gives 0.9.
  Color strong = color.WithAlpha(std::min(1.0f, 2 * color.a));
  _border = Shapes::Show(object().AddChild("Border"), Shapes::Border(), strong, sortingOrder + 1);
  _fill = Shapes::Show(object().AddChild("Fill"), Shapes::Disc(), color, sortingOrder);
  SetScale(_border, radius * 2);
  SetScale(_fill, 0);
}

void SmallGameTelegraphCircle::Frame() {
  _elapsed += engine::Time().delta;
  // With radius 0.6 and a duration of 1, half a second gives a width of 0.6. A duration of 0 or
  // less fills the circle at once and avoids the division.
  SetScale(_fill, radius * 2 * (fillDuration > 0 ? base::Clamp01(_elapsed / fillDuration) : 1));
}

void SmallGameTelegraphCircle::FadeOut(float fadeDuration) {
  // Stops a running fade first, so that two never write the same alphas; the new one starts from
  // the alphas reached so far.
  StopSequences();
  Start(Fade(fadeDuration));
}

Sequence SmallGameTelegraphCircle::Fade(float seconds) {
  float border = _border ? _border->color.a : 0, fill = _fill ? _fill->color.a : 0;
  co_await engine::Tween(seconds, [this, border, fill](float t) {
    engine::SetAlpha(_border, border * (1 - t));
    engine::SetAlpha(_fill, fill * (1 - t));
  });
  Destroy(object());
}

}  // namespace features
