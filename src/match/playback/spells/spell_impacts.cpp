#include "match/playback/spells/spell_impacts.h"

namespace match::playback {

Sequence SpellImpacts::PlaySpellImpactEvent(core::SpellImpactEvent impact, std::vector<core::DamageEvent> damage,
                                            std::vector<core::StatusEffectAppliedEvent> effects) {
  co_await engine::Seconds(_stage.settings.spellAnimationDuration);
}

}  // namespace match::playback
