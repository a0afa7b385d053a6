#pragma once
// How pawns die: by spells, all together after a pass of spells; in duels; by predator marks; by their own explosion;
// or otherwise.

#include "match/playback/stage.h"

namespace match::playback {

class Countdowns;
class Emotes;
class Energy;
class Hits;
class VisualSpawner;
class Voices;

class Deaths {
 public:
  struct Needs {
    Hits& hits;
    Countdowns& countdowns;
    Energy& energy;
    VisualSpawner& visuals;
    Emotes& emotes;
    Voices& voices;
  };
  Deaths(Stage& stage, const Needs& needs) : _stage(stage), _needs(needs) {}

  Sequence PlayDeathEvent(core::DeathEvent death);  // nothing for one that is shown elsewhere
  Sequence PlayDeathEvents(std::vector<core::DeathEvent> deaths);  // one after the other
  Sequence PlayEndOfTurnExplosionDeath(core::DeathEvent death);
  Sequence PlaySpellKillDeathAnimations(const SpellKills* fallen);
  Sequence PlayDuelPawnDeath(Name pawnId, Position tile);
  // Predator marks kill their bearers at the end of the turn, unless something saves them.
  Sequence PlayPredatorMarkDeaths(std::vector<core::DeathEvent> deaths);
  Sequence PlayPredatorMarkBlocked(std::vector<core::PredatorMarkBlockedEvent> blocked);

 private:
  Sequence PlaySingleSpellKillDeath(Name pawnId, Position tile, Name killerId);
  Sequence SpawnPredatorMarkFinisher(Position tile);  // and waits until it strikes
  Sequence PlayKingDeathAnimation(Name kingId, Position tile);
  bool IsKing(Name pawnId) const;
  void PlayDeathSound(bool isKing) const;
  void ShowKingDeath(Position tile);
  void ClearWhatItLaid(Name pawnId);

  Stage& _stage;
  Needs _needs;
};

}  // namespace match::playback
