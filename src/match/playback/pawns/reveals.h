#pragma once

#include "match/playback/stage.h"

namespace match::playback {

// Hidden pawns that give themselves away.
class Reveals {
 public:
  explicit Reveals(Stage& stage) : _stage(stage) {}
  Sequence PlayRevealEvent(core::RevealEvent reveal);

 private:
  Stage& _stage;
};

// A pawn that the viewer couldn't see has no object until it shows itself; one that has lost its object is dead. No tile:
// it stays hidden.
void SpawnHiddenPawn(const Stage& stage, Name pawnId, Position tile);

}  // namespace match::playback
