#pragma once
// The duels of a wave: both pawns on their tile, the cards over them, and what becomes of the loser.

#include "match/playback/stage.h"

namespace match::playback {

class Deaths;
class DuelSmokes;
class Emotes;
class Energy;
class Voices;

class Duels {
 public:
  Duels(Stage& stage, DuelSmokes& smokes, Deaths& deaths, Energy& energy, Emotes& emotes, Voices& voices)
      : _stage(stage), _smokes(smokes), _deaths(deaths), _energy(energy), _emotes(emotes), _voices(voices) {}
  Sequence PlayDuelEventsStaggered(std::vector<core::DuelEvent> duels);

 private:
  [[maybe_unused]] Stage& _stage;
  [[maybe_unused]] DuelSmokes& _smokes;
  [[maybe_unused]] Deaths& _deaths;
  [[maybe_unused]] Energy& _energy;
  [[maybe_unused]] Emotes& _emotes;
  [[maybe_unused]] Voices& _voices;
};

// What the winner gained by it.
int DuelLootCollected(const core::DuelEvent& duel);

}  // namespace match::playback
