#pragma once
// Creatures and shadows that spells bring onto the board, and how creatures walk.

#include "match/playback/stage.h"

namespace match::playback {

class VisualSpawner;

class Summons {
 public:
  Summons(Stage& stage, VisualSpawner& visuals) : _stage(stage), _visuals(visuals) {}
  Sequence PlaySummonEvent(core::SummonEvent summon);
  Sequence PlaySummonMoveEvent(core::SummonMoveEvent move);

 private:
  void PlayShadowSpawnVisuals(const core::SummonEvent& summon);

  Stage& _stage;
  VisualSpawner& _visuals;
};

}  // namespace match::playback
