#pragma once
// Marks that kill their bearers at the end of the turn, unless something saves them.

#include "match/playback/stage.h"

namespace match::playback {

class Deaths;
class Hits;
class Voices;

class PredatorMarks {
 public:
  PredatorMarks(Stage& stage, Hits& hits, Deaths& deaths, Voices& voices)
      : _stage(stage), _hits(hits), _deaths(deaths), _voices(voices) {}
  Sequence PlayPredatorMarkDeaths(std::vector<core::DeathEvent> deaths);
  Sequence PlayPredatorMarkBlocked(std::vector<core::PredatorMarkBlockedEvent> blocked);

 private:
  Sequence SpawnPredatorMarkFinisher(Position tile);  // and waits until it strikes

  Stage& _stage;
  Hits& _hits;
  Deaths& _deaths;
  Voices& _voices;
};

}  // namespace match::playback
