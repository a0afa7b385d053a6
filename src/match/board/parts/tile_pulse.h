#pragma once

#include "engine/graphics/sprite_renderer.h"
#include "match/common.h"

namespace match {

// A mark on a tile that swells and fades. Each one does so at its own time.
struct TilePulse : Component {
  float speed = 2;
  float minAlpha = 0.66f, maxAlpha = 1;
  FIELDS(TilePulse, speed, minAlpha, maxAlpha)

  void Created() override;
  void Frame() override;

 private:
  Ref<engine::SpriteRenderer> _mark;
  float _phase = 0;
};

}  // namespace match
