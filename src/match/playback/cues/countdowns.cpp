#include "match/playback/cues/countdowns.h"

namespace match::playback {

using engine::Seconds;

void Countdowns::DispatchCountdownTicks(const TurnEvents&) {}

Sequence Countdowns::PlayDelayedSpellTicks(std::vector<core::DelayedSpellTickEvent>) { co_return; }

Sequence Countdowns::AdvanceCompressedCountdownsToPreparation(TurnEvents) { co_return; }

void Countdowns::EnterCountdownAudioState(Name, Name, StatusEffectType, int) {}

void Countdowns::ExpireCountdownAudio(Name, const content::SpellSO*, StatusEffectType) {}

void Countdowns::StopAllLoops(Name) {}

void Countdowns::StopEverything() {}

void Countdowns::CleanupDelayedSpellVisualsForPawn(Name) {}

}  // namespace match::playback
