#pragma once
// Dead pawns that come back, called by their king or by a champion.

#include "match/playback/stage.h"

namespace match::playback {

class Voices;

class Revivals {
 public:
  Revivals(Stage& stage, Voices& voices) : _stage(stage), _voices(voices) {}
  Sequence PlayResurrectEvent(core::ResurrectEvent revival);

 private:
  Stage& _stage;
  Voices& _voices;
};

}  // namespace match::playback
