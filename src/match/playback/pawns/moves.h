#pragma once
// Planned moves: both sides' pawns set out in turn and walk tile by tile.

#include "match/playback/stage.h"

namespace match::playback {

class Bombs;

class Moves {
 public:
  Moves(Stage& stage, Bombs& bombs) : _stage(stage), _bombs(bombs) {}
  Sequence PlayMoveEvents(std::vector<core::MoveEvent> moves);

 private:
  [[maybe_unused]] Stage& _stage;
  [[maybe_unused]] Bombs& _bombs;
};

}  // namespace match::playback
