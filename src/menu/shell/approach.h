#pragma once
// Looks that follow their state softly.

#include "base/maths.h"
#include "base/vector.h"
#include "ui/motion/canvas_group_fader.h"

namespace menu {

inline float CalmDelta() { return std::min(ui::RealDelta(), 0.05f); }  // a long frame throws nothing about

// Moves values a part of their way each frame, at any frame rate alike. They do arrive, and then cost nothing.
class Approach {
 public:
  Approach(float speed, float delta) : _part(base::Clamp01(1 - std::exp(-speed * delta))) {}

  float operator()(float value, float target) const {
    return std::abs(target - value) < 0.002f ? target : base::Lerp(value, target, _part);
  }
  base::Color operator()(base::Color value, base::Color target) const {
    const Approach& move = *this;
    return {move(value.r, target.r), move(value.g, target.g), move(value.b, target.b), move(value.a, target.a)};
  }

 private:
  float _part;
};

}  // namespace menu
