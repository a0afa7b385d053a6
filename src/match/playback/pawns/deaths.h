#pragma once
// How pawns die: by spells, all together after a pass of spells; in duels; by their own explosion; or otherwise.

#include "match/playback/stage.h"

namespace match::playback {

class Countdowns;
class Emotes;
class Energy;
class VisualSpawner;
class Voices;

class Deaths {
 public:
  Deaths(Stage& stage, Countdowns& countdowns, Energy& energy, VisualSpawner& visuals, Emotes& emotes, Voices& voices)
      : _stage(stage), _countdowns(countdowns), _energy(energy), _visuals(visuals), _emotes(emotes), _voices(voices) {}

  Sequence PlayDeathEvent(core::DeathEvent death);  // nothing for one that is shown elsewhere
  Sequence PlayEndOfTurnExplosionDeath(core::DeathEvent death);
  Sequence PlaySpellKillDeathAnimations();
  Sequence PlayDuelPawnDeath(Name pawnId, Position tile);

 private:
  [[maybe_unused]] Stage& _stage;
  [[maybe_unused]] Countdowns& _countdowns;
  [[maybe_unused]] Energy& _energy;
  [[maybe_unused]] VisualSpawner& _visuals;
  [[maybe_unused]] Emotes& _emotes;
  [[maybe_unused]] Voices& _voices;
};

}  // namespace match::playback
