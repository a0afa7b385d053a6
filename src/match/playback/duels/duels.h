#pragma once
// A wave of duels. Those of pawns that met on a tile begin one after the other and go on side by side; then come those
// who draw their neighbours into duels.

#include "match/playback/stage.h"

namespace match::playback {

class DuelScene;
class DuelSmokes;
class Emotes;

class Duels {
 public:
  Duels(Stage& stage, DuelSmokes& smokes, DuelScene& scene, Emotes& emotes)
      : _stage(stage), _smokes(smokes), _scene(scene), _emotes(emotes) {}
  Sequence PlayDuelEventsStaggered(std::vector<core::DuelEvent> duels);

 private:
  Sequence PlayDuelGroup(std::vector<core::DuelEvent> duels);

  // The taunting pawn leaps onto the tile of each enemy, as long as it lives, and home again.
  Sequence PlayTauntDuelSequence(std::vector<core::DuelEvent> duels);
  Sequence MoveTauntPawnToTile(Name pawnId, Position from, Position to, float duration);

  Stage& _stage;
  DuelSmokes& _smokes;
  DuelScene& _scene;
  Emotes& _emotes;
};

}  // namespace match::playback
