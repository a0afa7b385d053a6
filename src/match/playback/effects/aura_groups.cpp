/*
 * Sifts the events of a turn into groups, one for each pair of spell and pawn. AuraGroups draws on
 * four kinds of event and EnergyThefts on one; both collect through Groups::Bump and end in
 * Sorted, so a group stands where its earliest event stood. Nothing is kept between calls, so the
 * same events give the same list each time.
 */
#include "match/playback/effects/aura_groups.h"

#include "content/catalogues.h"
#include "match/board/pawns/champion.h"
#include "match/playback/turn_phases.h"

namespace match::playback {
namespace {

using namespace core;

struct Groups {
  struct Ordered {
    int order;
    AuraGroup group;
  };
  std::vector<Ordered> all;

  // Finds the group of this pair or adds one, and keeps the lowest order: events of order 7 and
  // then 4 leave it at 4. The reference points into the vector, so it must be used before the next
  // Bump, which may move the entries.
  AuraGroup& Bump(Name spellId, Name pawnId, int order) {
    for (Ordered& entry : all)
      if (entry.group.spellId == spellId && entry.group.pawnId == pawnId) {
        entry.order = std::min(entry.order, order);
        return entry.group;
      }
    return all.emplace_back(order, AuraGroup{.spellId = spellId, .pawnId = pawnId}).group;
  }
};

std::vector<AuraGroup> Sorted(Groups groups) {
  // Stable, so that groups of equal order stay as they were first bumped.
  std::ranges::stable_sort(groups.all, {}, &Groups::Ordered::order);
  std::vector<AuraGroup> sorted;
  for (Groups::Ordered& entry : groups.all) sorted.push_back(std::move(entry.group));
  return sorted;
}

// An effect counts as explained if the same pawn cast that spell, or had it strike, in this turn.
bool IsExplained(const TurnEvents& ordered, Name casterId, Name spellId) {
  auto isCause = [=](const auto& cast) { return cast.CasterId == casterId && cast.SpellId == spellId; };
  return HasEventWhere<SpellCastEvent>(ordered, isCause) || HasEventWhere<SpellImpactEvent>(ordered, isCause);
}

}  // namespace

std::vector<AuraGroup> AuraGroups(const TurnEvents& ordered) {
  Groups groups;
  for (const auto& applied : EventsOf<StatusEffectAppliedEvent>(ordered))
    if (applied.SourceSpellId && applied.SourceSpellId != summonAuraSource &&
        !IsExplained(ordered, applied.SourcePawnId, applied.SourceSpellId))
      groups.Bump(applied.SourceSpellId, applied.SourcePawnId, applied.Order).effects.push_back(applied);
  // A tick alone makes a group without effects, so the aura is listed though it caught nobody.
  for (const auto& tick : EventsOf<PassiveAuraTickEvent>(ordered))
    groups.Bump(tick.SourceSpellId, tick.SourcePawnId, tick.Order);
  for (const auto& expired : EventsOf<StatusEffectExpiredEvent>(ordered))
    if (IsPassiveCleanseSpell(expired.SourceSpellId))
      groups.Bump(expired.SourceSpellId, expired.SourcePawnId, expired.Order).expiries.push_back(expired);
  for (const auto& aura : EventsOf<SummonAuraEvent>(ordered)) {
    const content::SpellSO* spell = SpellOfSummon(aura.SummonPawnId);
    AuraGroup& group = groups.Bump(spell ? spell->Id : Name(), aura.SummonPawnId, aura.Order);
    // Assigned, not appended: a second event of the same summon gathers the same lists again
    // instead of doubling them.
    group.effects = CausedBy<StatusEffectAppliedEvent>(ordered, aura.SummonPawnId, summonAuraSource);
    group.damage = CausedBy<DamageEvent>(ordered, aura.SummonPawnId, summonAuraSource);
    group.isOfSummon = true;
  }
  return Sorted(std::move(groups));
}

std::vector<AuraGroup> EnergyThefts(const TurnEvents& ordered) {
  Groups groups;
  for (const auto& theft : EventsOf<EnergyStealEvent>(ordered))
    groups.Bump(theft.SpellId, theft.SourcePawnId, theft.Order);
  return Sorted(std::move(groups));
}

bool IsPassiveCleanseSpell(Name spellId) {
  const content::SpellSO* spell = content::Get().pawns.GetSpellSOById(spellId);
  return spell && spell->IsPassive && spell->CleansesControlEffects;
}

const content::SpellSO* SpellOfSummon(Name summonPawnId) {
  // An id that ChampionIdOf gives back unchanged is not a summon's.
  Name kind = Name::Find(ChampionIdOf(summonPawnId));
  return kind && kind != summonPawnId ? content::Get().pawns.GetSpellSOBySummonPawnId(kind) : nullptr;
}

}  // namespace match::playback
