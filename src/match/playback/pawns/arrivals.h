#pragma once
// Pawns that come onto the board: creatures and shadows that spells summon, dead ones that are called back, and hidden
// ones that give themselves away.

#include "match/playback/stage.h"

namespace match::playback {

class VisualSpawner;
class Voices;

class Arrivals {
 public:
  Arrivals(Stage& stage, VisualSpawner& visuals, Voices& voices) : _stage(stage), _visuals(visuals), _voices(voices) {}
  Sequence PlaySummonEvent(core::SummonEvent summon);
  Sequence PlaySummonMoveEvent(core::SummonMoveEvent move);  // how creatures walk
  Sequence PlayResurrectEvent(core::ResurrectEvent revival);  // called by their king or by a champion
  Sequence PlayRevealEvent(core::RevealEvent reveal);

 private:
  void PlayShadowSpawnVisuals(const core::SummonEvent& summon);

  Stage& _stage;
  VisualSpawner& _visuals;
  Voices& _voices;
};

// A pawn of the other side that vanishes goes from the board if the viewer may not know where it will be: the state
// after the turn doesn't say, or it moved unseen. False for one that stays in sight, pale.
bool HideFromSight(const Stage& stage, Name pawnId);

// A pawn that the viewer couldn't see has no object until it shows itself; one that has lost its object is dead. No
// tile: it stays hidden.
void SpawnHiddenPawn(const Stage& stage, Name pawnId, Position tile);

}  // namespace match::playback
