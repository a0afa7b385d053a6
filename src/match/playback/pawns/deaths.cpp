#include "match/playback/pawns/deaths.h"

namespace match::playback {

using engine::Seconds;

Sequence Deaths::PlayDeathEvent(core::DeathEvent) { co_await Seconds(0.5); }

Sequence Deaths::PlayEndOfTurnExplosionDeath(core::DeathEvent death) { co_await PlayDeathEvent(death); }

Sequence Deaths::PlaySpellKillDeathAnimations() { co_await Seconds(0.9); }

Sequence Deaths::PlayDuelPawnDeath(Name, Position) { co_await Seconds(0.5); }

}  // namespace match::playback
