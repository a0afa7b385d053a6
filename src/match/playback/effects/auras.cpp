#include "match/playback/effects/auras.h"

namespace match::playback {

using engine::Seconds;

Sequence Auras::PlayAuraEffects(std::vector<core::AuraEffectEvent>) { co_await Seconds(0.3); }

Sequence Auras::PlayAllAuraEffects(TurnEvents, std::vector<core::DeathEvent>) { co_return; }

}  // namespace match::playback
