#pragma once
// What damage does to pawns: hits, shields that break, and kills whose deaths are shown later.

#include "content/game_sound_database.h"
#include "content/spells/spell_so.h"
#include "match/playback/stage.h"

namespace match::playback {

class Hits {
 public:
  explicit Hits(Stage& stage) : _stage(stage) {}

  Sequence PlayDamageEvent(core::DamageEvent damage);
  Sequence ApplyDamageAfterDelay(std::vector<core::DamageEvent> damages, float delay);
  void ApplyDamageVisual(const core::DamageEvent& damage);
  void PlayHitIfEnemy(Name sourcePawnId, Name targetPawnId);
  void PlayShieldHit(Name pawnId);

  Sequence ApplyCasterDeathTintAfterDelay(Name casterId, float delay);
  // It is dead, and lies down with the others; where it stands now, if that is known.
  void MarkDead(Name pawnId, Name killerId, std::optional<Position> tile);
  void ShowDead(Name pawnId);  // its death is shown by the caller

  Sequence PlayHitSoundAfterDelay(content::HitSoundEntry sound, bool isVoice, float delay);

 private:
  Stage& _stage;
};

// One of the spell's own sounds, if it has any.
void PlayHitSound(const content::SpellSO* spell, content::SoundEntry content::GameSoundDatabase::*otherwise);

}  // namespace match::playback
