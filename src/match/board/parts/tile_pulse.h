#pragma once

#include "engine/graphics/graphic.h"
#include "match/common.h"

namespace match {

// A mark or an icon that swells and fades. Each one does so at its own time.
struct TilePulse : Component {
  float speed = 2;
  float minAlpha = 0.66f, maxAlpha = 1;
  float scaleAmplitude = 0;  // how much larger it grows
  FIELDS(TilePulse, speed, minAlpha, maxAlpha, scaleAmplitude)

  void Created() override;
  void Frame() override;

 private:
  Ref<engine::Graphic> _graphic;
  Vec3 _scale;
  float _phase = 0;
};

}  // namespace match
