#pragma once
// Clouds over the tiles where a duel is about to begin.

#include "match/playback/stage.h"

namespace match::playback {

class DuelSmokes {
 public:
  explicit DuelSmokes(Stage& stage) : _stage(stage) {}

  void SpawnPreDuelSmokes(const std::vector<core::DuelEvent>& duels);
  void SpawnSmokeAtPosition(Position tile);  // one for each tile
  void LiftSmokeAt(Position tile);           // the duel begins
  void CleanupPreDuelSmokes();

 private:
  struct Smoke {
    Position tile;
    Ref<Object> object;
  };
  Stage& _stage;
  std::vector<Smoke> _preDuelSmokes;
};

}  // namespace match::playback
