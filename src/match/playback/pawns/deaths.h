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
  Sequence PlaySpellKillDeathAnimations(const SpellKills* fallen);
  Sequence PlayDuelPawnDeath(Name pawnId, Position tile);

 private:
  Sequence PlaySingleSpellKillDeath(Name pawnId, Position tile, Name killerId);
  Sequence PlayKingDeathAnimation(Name kingId, Position tile);
  bool IsKing(Name pawnId) const;
  void PlayDeathSound(bool isKing) const;
  void ShowKingDeath(Position tile);
  void ClearMarksIfJoel(Name pawnId);

  Stage& _stage;
  Countdowns& _countdowns;
  Energy& _energy;
  VisualSpawner& _visuals;
  Emotes& _emotes;
  Voices& _voices;
};

}  // namespace match::playback
