#include "match/playback/effects/hits.h"

namespace match::playback {

using engine::Seconds;

Sequence Hits::PlayDamageEvent(core::DamageEvent damage) {
  ApplyDamageVisual(damage);
  co_await Seconds(0.2);
}

Sequence Hits::ApplyDamageAfterDelay(std::vector<core::DamageEvent> damages, float delay) {
  if (delay > 0) co_await Seconds(delay);
  for (const core::DamageEvent& damage : damages) ApplyDamageVisual(damage);
}

void Hits::ApplyDamageVisual(const core::DamageEvent&) {}

void Hits::PlayHitIfEnemy(Name, Name) {}

Sequence Hits::ApplyCasterDeathTintAfterDelay(Name casterId, float delay) {
  if (delay > 0) co_await Seconds(delay);
  MarkDead(casterId, {});
}

void Hits::MarkDead(Name, Name) {}

Sequence Hits::PlayHitSoundAfterDelay(content::HitSoundEntry, bool, float delay) {
  if (delay > 0) co_await Seconds(delay);
}

}  // namespace match::playback
