#include "match/playback/effects/status_effects.h"

namespace match::playback {

using engine::Seconds;

Sequence StatusEffectChanges::ApplyStatusEffectsAfterDelay(Applied effects, float delay) {
  if (delay > 0) co_await Seconds(delay);
  ApplyStatusEffectsImmediate(effects);
}

void StatusEffectChanges::ApplyStatusEffectsImmediate(const Applied&) {}

Sequence StatusEffectChanges::ApplyStatusEffectIconsAfterDelay(Applied effects, float delay) {
  if (delay > 0) co_await Seconds(delay);
  ApplyStatusEffectIcons(effects);
}

void StatusEffectChanges::ApplyStatusEffectIcons(const Applied&) {}

Sequence StatusEffectChanges::PlayCCExpiredEvents(Expired) { co_await Seconds(0.6); }

Sequence StatusEffectChanges::RunDelayedEffectExpire(core::StatusEffectExpiredEvent, float delay) {
  if (delay > 0) co_await Seconds(delay);
}

bool StatusEffectChanges::IsNegativeEffect(StatusEffectType type) {
  using enum StatusEffectType;
  for (StatusEffectType negative : {DuelMalus, MobilityDebuff, Silence, Paralysis, Freeze, Immobile, Stun, PredatorMark})
    if (type == negative) return true;
  return false;
}

}  // namespace match::playback
