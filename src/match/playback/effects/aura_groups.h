#pragma once
// Which auras acted in a turn, in the order in which they are shown. The interface's chips follow the same list.

#include "match/playback/turn_events.h"

namespace content {
struct SpellSO;
}

namespace match::playback {

struct AuraGroup {
  Name spellId, pawnId;  // the pawn whose passive spell it is, or the summon
  std::vector<core::StatusEffectAppliedEvent> effects;
  std::vector<core::StatusEffectExpiredEvent> expiries;  // control effects that it took away
  std::vector<core::DamageEvent> damage;
  bool isOfSummon = false;
};
// Passive spells show only in what they did: effects that no cast or impact of the turn explains.
std::vector<AuraGroup> AuraGroups(const TurnEvents& ordered);

// Without effects: who stole energy, and by which spell.
std::vector<AuraGroup> EnergyThefts(const TurnEvents& ordered);

// The key of the chip for an aura: thefts come first, then the groups.
inline constexpr int AuraChipKeyBase = 1000000;

bool IsPassiveCleanseSpell(Name spellId);
// The spell that brought a summon; none for an id that is no summon's. Further summons of a kind are numbered.
const content::SpellSO* SpellOfSummon(Name summonPawnId);

}  // namespace match::playback
