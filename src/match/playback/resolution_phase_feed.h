#pragma once
// Tells the interface how far the played turn is. Whoever shows it subscribes here and needs to know no player.

#include <array>
#include <span>
#include <string>

#include "base/event.h"
#include "match/common.h"

namespace content {
struct SpellSO;
}

namespace match {

struct ResolutionSpellChip {
  const content::SpellSO* Spell = nullptr;
  Name CasterPawnId;  // or the summon whose aura it is
  int Key = 0;        // tells it apart within the turn
};

struct ResolutionPhaseFeed {
  using Phases = std::span<const std::string_view>;
  using Chips = std::span<const ResolutionSpellChip>;
  using Keys = std::span<const int>;

  static constexpr std::array<std::string_view, 9> AllPhases{
      "moves", "evolutions", "spells_pre", "duel1", "spells_post", "revive", "duel2", "auras", "energy"};
  static std::string NameKey(std::string_view phase) { return "hud.phase." + std::string(phase) + ".name"; }

  static inline base::Event<Phases> PlanReady;  // those that this turn will have
  static inline base::Event<std::string_view, Chips> PhaseStarted;
  static inline base::Event<Keys> SpellsPlaying;
  static inline base::Event<> Ended;

  static void RaisePlan(Phases phases) { PlanReady.Raise(phases); }
  static void RaisePhase(std::string_view phase, Chips chips) { PhaseStarted.Raise(phase, chips); }
  static void RaiseSpells(Keys keys) {
    if (!keys.empty()) SpellsPlaying.Raise(keys);
  }
  static void RaiseEnded() { Ended.Raise(); }
};

}  // namespace match
