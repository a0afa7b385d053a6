#pragma once
// The events of a turn, sorted into the phases in which they are played.
//
// Two markers part the turn: spells and deaths before the first one come before the duels, those between them after the
// first wave of duels. A turn without markers has no duels.

#include "match/playback/turn_events.h"

namespace match::playback {

// What spells do, played one after the other by `SpellBatch`.
inline constexpr core::EventKinds spellKinds =
    core::EventKinds::Of<core::SpellCastEvent, core::SpellImpactEvent, core::DisplacementEvent, core::SwapEvent,
                         core::EnergyTileDestroyedEvent, core::SummonEvent, core::SummonMoveEvent,
                         core::BombMarkPlacedEvent, core::BombMarksClearedEvent>();

struct TurnPhases {
  explicit TurnPhases(const TurnEvents& events);

  TurnEvents ordered;

  std::vector<core::MoveEvent> moves;
  std::vector<core::SummonEvent> shadows;  // appear while the others move
  std::vector<core::StatusEffectExpiredEvent> earlyExpiries, lateExpiries;
  std::vector<core::EvolveEvent> evolutions;
  std::vector<core::ResurrectEvent> revivals;
  std::vector<core::AuraEffectEvent> mobilityAuras;
  std::vector<core::RevealEvent> reveals;
  std::vector<core::PredatorMarkBlockedEvent> predatorMarkBlocked;
  std::vector<core::EnergyCollectedEvent> collected;
  std::vector<core::DelayedSpellTickEvent> ticks;

  TurnEvents preDuelSpells, postDuelSpells;
  std::vector<core::DuelEvent> duels1, duels2;
  std::vector<core::DuelEvent> movementDuels1, movementDuels2;  // of each wave, where pawns simply met
  std::vector<core::DuelEvent> displacementDuels;  // where a spell brought one of them
  std::vector<core::DuelEvent> resurrectDuels;

  std::vector<core::DeathEvent> allDeaths;
  std::vector<core::DeathEvent> deathsPreDuelSpells;
  std::vector<core::DeathEvent> deathsOfDuels1, deathsOfPostDuelSpells;
  std::vector<core::DeathEvent> deathsAfterDuel2;
  std::vector<core::DeathEvent> predatorMarkDeaths, endOfTurnExplosionDeaths;

 private:
  void SortSpells(int marker1, int marker2);
  void SortDuels(int marker1, int marker2);
  void SortDeaths(int marker1, int marker2);
};

// Deaths that follow from those that summons' auras caused.
std::vector<core::DeathEvent> AuraCascadeDeaths(const TurnEvents& ordered,
                                                const std::vector<core::DeathEvent>& allDeaths);
// Whom the auras of summons killed.
std::vector<Name> SummonAuraKills(const TurnEvents& ordered);
inline constexpr std::string_view summonAuraSource = "summon_aura";  // in place of a spell's id

}  // namespace match::playback
