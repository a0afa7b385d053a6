/*
 * Fills the memory of a turn from its ordered events; if a pawn dies twice, the later death
 * replaces the earlier.
 */
#include "match/playback/turn_memory.h"

namespace match::playback {

TurnMemory::TurnMemory(const TurnEvents& ordered)
    : hookClashes(EventsOf<core::HookClashEvent>(ordered)), bombMarks(EventsOf<core::BombMarkPlacedEvent>(ordered)),
      bombDetonations(EventsOf<core::BombDetonatedEvent>(ordered)) {
  for (const core::DeathEvent& death : EventsOf<core::DeathEvent>(ordered)) deaths[death.PawnId] = death;
}

}  // namespace match::playback
