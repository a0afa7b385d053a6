/*
 * Swings a graphic's alpha, and its scale if asked to, along a sine of the world's clock.
 */
#include "match/board/parts/tile_pulse.h"

#include <numbers>

#include "base/maths.h"
#include "base/random.h"
#include "engine/objects/world.h"

namespace match {

void TilePulse::Created() {
  _graphic = object().Get<engine::Graphic>();
  _scale = transform().LocalScale();
  _phase = base::SharedRandom().Between(0, 2 * std::numbers::pi_v<float>);
}

void TilePulse::Frame() {
  // Moves the sine from -1..1 to 0..1, so a sine of 0 gives 0.5, halfway between both alphas.
  auto wave = (static_cast<float>(std::sin(world().clock().time * speed + _phase)) + 1) / 2;
  engine::SetAlpha(_graphic, base::Lerp(minAlpha, maxAlpha, wave));
  // Grows from the scale found in Created, so the growth doesn't build up from frame to frame.
  if (scaleAmplitude != 0) transform().SetLocalScale(_scale * (1 + scaleAmplitude * wave));
}

}  // namespace match
