#pragma once

#include "match/playback/stage.h"

namespace match::playback {

// Hidden pawns that give themselves away.
class Reveals {
 public:
  explicit Reveals(Stage& stage) : _stage(stage) {}
  Sequence PlayRevealEvent(core::RevealEvent reveal);

 private:
  [[maybe_unused]] Stage& _stage;
};

}  // namespace match::playback
