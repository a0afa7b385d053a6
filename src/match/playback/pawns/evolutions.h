#pragma once
// Pawns that reach another level.

#include "match/playback/stage.h"

namespace match::playback {

class Voices;

class Evolutions {
 public:
  Evolutions(Stage& stage, Voices& voices) : _stage(stage), _voices(voices) {}
  Sequence PlayEvolveEventsSimultaneous(std::vector<core::EvolveEvent> evolutions);

 private:
  Sequence PlayEvolveEvent(core::EvolveEvent evolution);
  void ApplyEvolveVisuals(Name pawnId, EvolutionLevel level);

  Stage& _stage;
  Voices& _voices;
};

// Brings a pawn to the level, with the duel score that it has there in the state that the turn led to, if it is known.
void ApplyEvolveLevel(Pawn& pawn, EvolutionLevel level, const GameState* resolved);

}  // namespace match::playback
