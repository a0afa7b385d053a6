#pragma once
// What damage does to pawns: hits, shields that break, and kills whose deaths are shown later.

#include "content/spells/spell_visual.h"
#include "match/playback/stage.h"

namespace match::playback {

class Hits {
 public:
  explicit Hits(Stage& stage) : _stage(stage) {}

  Sequence PlayDamageEvent(core::DamageEvent damage);
  Sequence ApplyDamageAfterDelay(std::vector<core::DamageEvent> damages, float delay);
  void ApplyDamageVisual(const core::DamageEvent& damage);
  void PlayHitIfEnemy(Name sourcePawnId, Name targetPawnId);

  Sequence ApplyCasterDeathTintAfterDelay(Name casterId, float delay);
  void MarkDead(Name pawnId, Name killerId);  // it dies later, with the others

  Sequence PlayHitSoundAfterDelay(content::HitSoundEntry sound, bool isVoice, float delay);

 private:
  [[maybe_unused]] Stage& _stage;
};

}  // namespace match::playback
