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
  [[maybe_unused]] Stage& _stage;
  [[maybe_unused]] Voices& _voices;
};

}  // namespace match::playback
