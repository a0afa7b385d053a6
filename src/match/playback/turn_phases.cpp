/*
 * Splits the events of a turn into the lists that are played phase by phase. The constructor drops
 * null events and sorts the rest by Order, copies out the kinds that need no further choice, then
 * divides expiries, spells, duels and deaths around two duel markers. The steps build on each
 * other: SortDuels reads revivals, and SortDeaths reads allDeaths and the postDuelSpells that
 * SortSpells filled. An event can end up in several lists.
 */
#include "match/playback/turn_phases.h"

#include <climits>

#include "core/model/events_of.h"
#include "core/model/tile_set.h"
#include "match/playback/effects/aura_groups.h"

namespace match::playback {
namespace {

using namespace core;

// A missing marker lies at INT_MAX. With neither, all spells and deaths count as before the duels,
// and duels1 and duels2 stay empty; if just the second is missing, what follows the first falls
// between the two.
int MarkerOrder(const TurnEvents& ordered, int phase) {
  auto markers = EventsWhere<DuelPhaseMarkerEvent>(
      ordered, [&](const DuelPhaseMarkerEvent& marker) { return marker.Phase == phase; });
  return markers.empty() ? INT_MAX : markers.front().Order;
}

// These have a phase of their own, are shown with another event, or not at all.
constexpr EventKinds otherKinds =
    EventKinds::Of<MoveEvent, DuelEvent, DuelPhaseMarkerEvent, RevealEvent, DeathEvent, EliminationEvent, EvolveEvent,
                   ResurrectEvent, DamageEvent, HealEvent, ControlEffectEvent, HookClashEvent, DelayedSpellTickEvent,
                   DelayedSpellCancelledEvent, BombDetonatedEvent, StatusEffectAppliedEvent, StatusEffectTickEvent,
                   StatusEffectExpiredEvent, AuraEffectEvent, PassiveAuraTickEvent, SummonAuraEvent,
                   PredatorMarkBlockedEvent, EnergyCollectedEvent, EnergyIncomeEvent, EnergyStealEvent, EnemySentEvent,
                   EnemyReceivedEvent, TDIncomeEvent>();
static_assert(ArePartedBetween(spellKinds, otherKinds), "When is the new event played? Most are spellKinds");

template <class Event>
auto Between(int after, int before) {
  // Both ends are open: an event with the same Order as a marker doesn't belong to the span.
  return [=](const Event& event) { return event.Order > after && event.Order < before; };
}

bool Contains(const std::vector<Name>& names, Name name) { return std::ranges::find(names, name) != names.end(); }

bool HasOwnPhase(const DeathEvent& death) {
  return death.IsPredatorMarkKill || death.EndOfTurnSpellId.value_or(Name());
}

}  // namespace

TurnPhases::TurnPhases(const TurnEvents& events) {
  std::ranges::copy_if(events, std::back_inserter(ordered), [](const auto& event) { return event != nullptr; });
  // A stable sort keeps events of equal Order in the sequence they came in.
  std::ranges::stable_sort(ordered, {}, [](const auto& event) { return event->Order; });

  moves = EventsOf<MoveEvent>(ordered);
  evolutions = EventsOf<EvolveEvent>(ordered);
  revivals = EventsOf<ResurrectEvent>(ordered);
  mobilityAuras = EventsOf<AuraEffectEvent>(ordered);
  reveals = EventsOf<RevealEvent>(ordered);
  predatorMarkBlocked = EventsOf<PredatorMarkBlockedEvent>(ordered);
  collected = EventsOf<EnergyCollectedEvent>(ordered);
  ticks = EventsOf<DelayedSpellTickEvent>(ordered);
  allDeaths = EventsOf<DeathEvent>(ordered);

  int marker1 = MarkerOrder(ordered, 1), marker2 = MarkerOrder(ordered, 2);
  auto isEarly = [=](const StatusEffectExpiredEvent& expired) { return expired.Order < marker1; };
  earlyExpiries = EventsWhere<StatusEffectExpiredEvent>(ordered, isEarly);
  lateExpiries = EventsWhere<StatusEffectExpiredEvent>(ordered, [&](const StatusEffectExpiredEvent& expired) {
    return !isEarly(expired) && !IsPassiveCleanseSpell(expired.SourceSpellId);  // shown with the aura
  });
  SortSpells(marker1, marker2);
  SortDuels(marker1, marker2);
  SortDeaths(marker1, marker2);
}

void TurnPhases::SortSpells(int marker1, int marker2) {
  for (const auto& event : ordered) {
    // Each kind of event is one bit in the set; those without a spell's bit are passed over here.
    if (!(spellKinds.bits >> event->kind & 1)) continue;
    const auto* summon = event->As<SummonEvent>();
    if (event->Order < marker1 && summon && summon->IsShadow) shadows.push_back(*summon);
    else if (event->Order < marker1) preDuelSpells.push_back(event);
    else if (event->Order > marker1 && event->Order < marker2) postDuelSpells.push_back(event);
  }
}

void TurnPhases::SortDuels(int marker1, int marker2) {
  duels1 = EventsWhere<DuelEvent>(ordered, Between<DuelEvent>(marker1, marker2));
  duels2 = EventsWhere<DuelEvent>(ordered, [=](const DuelEvent& duel) { return duel.Order > marker2; });

  // Tiles that a pawn reached by displacement or dash, or where one was revived. Only tiles are
  // compared below, not Order, so such an arrival at any point in the turn claims the duel there.
  TileSet brought, revived;
  for (const DisplacementEvent& displacement : EventsOf<DisplacementEvent>(ordered)) brought.Add(displacement.To);
  for (const SpellCastEvent& cast : EventsOf<SpellCastEvent>(ordered))
    if (cast.DashFromPosition) brought.Add(cast.CasterPosition);
  for (const ResurrectEvent& revival : revivals) revived.Add(revival.SpawnPosition);
  for (const DuelEvent& duel :
       EventsWhere<DuelEvent>(ordered, [](const DuelEvent& duel) { return !duel.IsAdjacentDuel; })) {
    bool isBrought = brought.Contains(duel.Position), isRevived = revived.Contains(duel.Position);
    if (isBrought) displacementDuels.push_back(duel);
    if (isRevived) resurrectDuels.push_back(duel);
    // A duel whose tile is in both sets has gone into both lists; only one in neither set counts
    // as a result of movement.
    if (isBrought || isRevived) continue;
    if (duel.Order > marker2) movementDuels2.push_back(duel);
    else if (duel.Order > marker1 && duel.Order < marker2) movementDuels1.push_back(duel);
  }
}

void TurnPhases::SortDeaths(int marker1, int marker2) {
  std::vector<Name> ofAuras = SummonAuraKills(ordered);
  for (const DeathEvent& death : AuraCascadeDeaths(ordered, allDeaths)) ofAuras.push_back(death.PawnId);
  // Parts the deaths between the markers. With markers at 10 and 20 and the first spell at 14,
  // deaths at 12 and 14 go to the duels and one at 17 to the spells. Without a spell they all go
  // to the duels.
  int firstPostDuelSpell = postDuelSpells.empty() ? INT_MAX : postDuelSpells.front()->Order;

  std::vector<Name> exploded;
  for (const DeathEvent& death : allDeaths)
    if (death.EndOfTurnSpellId.value_or(Name())) exploded.push_back(death.PawnId);
  for (const DeathEvent& death : allDeaths) {
    if (death.IsPredatorMarkKill) predatorMarkDeaths.push_back(death);
    if (death.EndOfTurnSpellId.value_or(Name())) endOfTurnExplosionDeaths.push_back(death);
    // A pawn with an explosion death is left out below with its other deaths too, which is why
    // exploded is gathered in a loop of its own beforehand.
    if (HasOwnPhase(death) || Contains(exploded, death.PawnId)) continue;
    if (death.Order < marker1) deathsPreDuelSpells.push_back(death);
    else if (death.Order > marker2) {
      // Deaths from summon auras, direct or in their wake, are held back only after the second
      // marker.
      if (!Contains(ofAuras, death.PawnId)) deathsAfterDuel2.push_back(death);
    } else if (death.Order > marker1 && death.Order < marker2)
      (death.Order <= firstPostDuelSpell ? deathsOfDuels1 : deathsOfPostDuelSpells).push_back(death);
  }
}

std::vector<Name> SummonAuraKills(const TurnEvents& ordered) {
  std::vector<Name> killed;
  for (const DamageEvent& damage : EventsOf<DamageEvent>(ordered))
    if (damage.Killed && damage.SourceSpellId == summonAuraSource) killed.push_back(damage.TargetPawnId);
  return killed;
}

std::vector<DeathEvent> AuraCascadeDeaths(const TurnEvents& ordered, const std::vector<DeathEvent>& allDeaths) {
  std::vector<SummonAuraEvent> auras = EventsOf<SummonAuraEvent>(ordered);
  // The search for the highest Order below needs at least one aura.
  if (auras.empty()) return {};
  int last = std::ranges::max(auras, {}, &SummonAuraEvent::Order).Order;
  std::vector<Name> killed = SummonAuraKills(ordered);
  // Takes deaths that follow the last aura without being its direct kills. With auras at 30 and
  // 34, a death at 32 is out and one at 36 is in, unless aura damage killed that pawn or the death
  // has a phase of its own.
  std::vector<DeathEvent> cascade = Where(allDeaths, [&](const DeathEvent& death) {
    return death.Order > last && !Contains(killed, death.PawnId) && !HasOwnPhase(death);
  });
  std::ranges::stable_sort(cascade, {}, &DeathEvent::Order);
  return cascade;
}

}  // namespace match::playback
