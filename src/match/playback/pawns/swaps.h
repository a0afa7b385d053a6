#pragma once
// Two pawns that change places: they glide, or vanish and appear.

#include "content/spells/spell_so.h"
#include "match/playback/stage.h"

namespace match::playback {

class VisualSpawner;

class Swaps {
 public:
  Swaps(Stage& stage, VisualSpawner& visuals) : _stage(stage), _visuals(visuals) {}
  Sequence PlaySwapEvent(core::SwapEvent swap);

 private:
  [[maybe_unused]] Stage& _stage;
  [[maybe_unused]] VisualSpawner& _visuals;
};

}  // namespace match::playback
