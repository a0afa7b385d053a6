#pragma once
// Casters that move themselves: straight, in a leap, or in a bounce.

#include "content/spells/spell_so.h"
#include "match/playback/stage.h"

namespace match::playback {

struct DashShape {
  content::DashMode mode = content::DashMode::Dash;
  float leapHeightMultiplier = 1;
  float bounceSquash = 0.08f, bounceLand = 0.06f, bounceRecover = 0.08f;  // seconds
  float bounceMinScale = 0.75f;
};

class Dashes {
 public:
  explicit Dashes(Stage& stage) : _stage(stage) {}
  Sequence PlayDashAnimation(Name pawnId, Position from, Position to, float duration, DashShape shape);

 private:
  Stage& _stage;
};

}  // namespace match::playback
