#include "match/board/parts/tile_pulse.h"

#include <numbers>

#include "base/maths.h"
#include "base/random.h"
#include "engine/objects/world.h"

namespace match {

void TilePulse::Created() {
  _mark = object().Get<engine::SpriteRenderer>();
  _phase = base::SharedRandom().Between(0, 2 * std::numbers::pi_v<float>);
}

void TilePulse::Frame() {
  auto wave = static_cast<float>(std::sin(world().clock().time * speed + _phase));
  engine::SetAlpha(_mark, base::Lerp(minAlpha, maxAlpha, (wave + 1) / 2));
}

}  // namespace match
