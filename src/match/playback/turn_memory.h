#pragma once
// What the playback of one turn has to remember from one step to a later one.

#include "base/containers.h"
#include "match/playback/turn_events.h"

namespace match::playback {

// Pawns that were killed but still stand, tinted, until their deaths are played together, in the order of their fall.
struct SpellKills {
  base::OrderedSet<Name> pawnIds;
  base::OrderedMap<Position, Name> positions;  // without one a death isn't shown
  base::OrderedMap<Name, Name> killers;

  void Add(Name pawnId, std::optional<Position> position, Name killerId) {
    pawnIds.Add(pawnId);
    if (position) positions[pawnId] = *position;
    if (killerId) killers[pawnId] = killerId;
  }
};

struct TurnMemory {
  SpellKills kills;
  base::OrderedSet<Name> duelLosers;  // their deaths are part of the duel
  base::OrderedMap<core::DeathEvent, Name> deaths;  // of the whole turn; those who lose duels aren't there
  base::OrderedMap<Position, Name> unseenMoves;  // where pawns show themselves whose way there nobody told
  std::vector<core::HookClashEvent> hookClashes;
  std::vector<core::BombMarkPlacedEvent> bombMarks;
  std::vector<core::BombDetonatedEvent> bombDetonations;

  TurnMemory() = default;
  explicit TurnMemory(const TurnEvents& ordered)
      : hookClashes(EventsOf<core::HookClashEvent>(ordered)),
        bombMarks(EventsOf<core::BombMarkPlacedEvent>(ordered)),
        bombDetonations(EventsOf<core::BombDetonatedEvent>(ordered)) {
    for (const core::DeathEvent& death : EventsOf<core::DeathEvent>(ordered)) deaths[death.PawnId] = death;
    for (const core::RevealEvent& reveal : EventsOf<core::RevealEvent>(ordered))
      if (!HasEventWhere<core::MoveEvent>(ordered, [&](const auto& move) { return move.PawnId == reveal.PawnId; }))
        unseenMoves[reveal.PawnId] = reveal.Position;
  }

  bool HasOwnDeath(Name pawnId) const { return kills.pawnIds.Contains(pawnId) || duelLosers.Contains(pawnId); }
  void Revive(Name pawnId) {  // it may fall once more
    kills.pawnIds.Remove(pawnId);
    duelLosers.Remove(pawnId);
  }
};

}  // namespace match::playback
