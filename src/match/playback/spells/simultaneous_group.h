#pragma once
// Casts that happen at the same time: first all pawns move together, then the other effects come together.

#include "match/playback/duels/duel_smokes.h"
#include "match/playback/spells/spell_batches.h"
#include "match/playback/spells/spell_casts.h"

namespace match::playback {

// Where casts look up what they caused, and which duels wait for the pawns that they move.
struct TurnContext {
  TurnEvents ordered;
  std::vector<core::DuelEvent> duels;

  CastOutcome OutcomeOf(const core::SpellCastEvent& cast) const;  // without displacements
  void SmokeAt(DuelSmokes& smokes, const core::Tiles& arrivals) const;
};

struct GroupEvents {
  std::vector<core::SpellCastEvent> casts;
  std::vector<core::DisplacementEvent> displacements;
  std::vector<core::SwapEvent> swaps;
};
Sequence PlaySimultaneousSpellGroup(Stage* stage, const SpellBatches::Needs* needs, GroupEvents group,
                                    const TurnContext* turn);

inline bool IsGrouped(const core::SpellCastEvent& cast) {
  return cast.SimultaneousGroupId && !cast.SimultaneousGroupId->empty();
}
// For displacements and swaps.
inline auto IsOf(const core::SpellCastEvent& cast) {
  return [casterId = cast.CasterId, spellId = cast.SpellId](const auto& event) {
    return event.CasterId == casterId && event.SpellId == spellId;
  };
}
core::Tiles ArrivalsOf(const std::vector<core::DisplacementEvent>& displacements);

}  // namespace match::playback
