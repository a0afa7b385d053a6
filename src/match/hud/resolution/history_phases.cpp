/*
 * Sorts the history lines of a turn into the phases of its resolution, and counts the pawns that
 * each side lost. The duel markers among the events give two limits, and a line is placed by
 * comparing its event's order with them or, where that is not needed, by its category.
 * GroupByPhase works out the limits once and files the lines by them; CountDeaths reads the events
 * by itself.
 */
#include "match/hud/resolution/history_phases.h"

#include "base/containers.h"
#include "core/model/events_of.h"

namespace match {
namespace {

using namespace core;

// Also serves lines without an event: there a duel goes to the first round and a spell to
// spells_post.
std::string_view PhaseOfCategory(const HistoryDisplayEntry& entry) {
  switch (entry.Category) {
    case HistoryCategory::Mouvements: return "moves";
    case HistoryCategory::Evolutions: return entry.IsResurrect ? "revive" : "evolutions";
    case HistoryCategory::Duels: return "duel1";
    case HistoryCategory::Passifs: return "auras";
    case HistoryCategory::Energie: return "energy";
    default: return "spells_post";
  }
}

std::string_view PhaseOfDuel(const TurnEvent& duel, DuelOrders orders) {
  return duel.Order > orders.duel2 ? "duel2" : "duel1";
}

// With markers at orders 10 and 20, a spell at 5 is in spells_pre, one at 15 in spells_post and
// one at 20 in auras. Without markers both limits are the largest int, so spells land in
// spells_pre.
std::string_view PhaseOfSpell(const TurnEvent& spell, DuelOrders orders) {
  return spell.Order < orders.duel1 ? "spells_pre" : spell.Order < orders.duel2 ? "spells_post" : "auras";
}

// Who falls with another falls when that one does: in the duel or by the spell before.
std::string_view PhaseOfDeath(const TurnEvents& events, std::size_t index, DuelOrders orders) {
  // The walk goes back from the death to the nearest event of these kinds, one bit for each kind.
  // Other deaths on the way are stepped over, so several in a row share one cause.
  constexpr EventKinds deadly = EventKinds::Of<DuelEvent, SpellCastEvent, SpellImpactEvent, SummonAuraEvent>();
  if (events[index]->As<DeathEvent>()->IsPredatorMarkKill) return "auras";
  while (index > 0 && !(events[index] && deadly.bits >> events[index]->kind & 1)) --index;
  const TurnEvent& cause = *events[index];
  return cause.As<DuelEvent>() ? PhaseOfDuel(cause, orders) : PhaseOfSpell(cause, orders);
}

// Where its line belongs. Only spells, duels, deaths and eliminations happen at several moments of a turn.
std::string_view PhaseOfEvent(const TurnEvents& events, std::size_t index, const HistoryDisplayEntry& entry,
                              DuelOrders orders) {
  const TurnEvent& event = *events[index];
  if (event.As<DeathEvent>()) return PhaseOfDeath(events, index, orders);
  if (entry.Category == HistoryCategory::Duels) return PhaseOfDuel(event, orders);
  if (entry.Category != HistoryCategory::Sorts && !event.As<EliminationEvent>()) return PhaseOfCategory(entry);
  return PhaseOfSpell(event, orders);
}

}  // namespace

DuelOrders DuelOrders::Of(const TurnEvents& events) {
  DuelOrders orders;
  for (const DuelPhaseMarkerEvent& marker : EventsOf<DuelPhaseMarkerEvent>(events)) {
    // The lowest order wins if a phase is marked more than once.
    if (marker.Phase == 1) orders.duel1 = std::min(orders.duel1, marker.Order);
    if (marker.Phase == 2) orders.duel2 = std::min(orders.duel2, marker.Order);
  }
  return orders;
}

std::string_view PhaseOf(const HistoryDisplayEntry& entry, const TurnEvents& events, DuelOrders orders) {
  // A negative index turns into a huge number here, so the bounds check below catches it too.
  auto index = static_cast<std::size_t>(entry.EventIndex);
  bool hasEvent = index < events.size() && events[index];
  return hasEvent ? PhaseOfEvent(events, index, entry, orders) : PhaseOfCategory(entry);
}

LinesByPhase GroupByPhase(CategorizedEntries entries, const TurnEvents& events) {
  constexpr auto& phases = ResolutionPhaseFeed::AllPhases;
  DuelOrders orders = DuelOrders::Of(events);
  LinesByPhase grouped;
  for (auto& [category, lines] : entries)
    for (HistoryDisplayEntry& line : lines) {
      // A name that is not in AllPhases would give an index past the end of the array, so a name
      // added to PhaseOf must be added there as well.
      auto place = std::ranges::find(phases, PhaseOf(line, events, orders)) - phases.begin();
      grouped[static_cast<std::size_t>(place)].push_back(std::move(line));
    }
  // The lines came in category by category, so those of one phase may be out of order.
  for (HistoryLines& lines : grouped) std::ranges::sort(lines, {}, &HistoryDisplayEntry::EventIndex);
  return grouped;
}

Losses CountDeaths(const TurnHistoryEntry& turn, Name viewerId) {
  // A set, because one pawn may be in a death event and among the fallen of a duel, and must count
  // once.
  base::OrderedSet<Name> fallen;
  for (const DeathEvent& death : EventsOf<DeathEvent>(turn.Result.Events)) fallen.Add(death.PawnId);
  for (const DuelEvent& duel : EventsOf<DuelEvent>(turn.Result.Events))
    for (Name pawnId : FallenIn(duel)) fallen.Add(pawnId);
  Losses losses;
  for (Name pawnId : fallen) {
    const Pawn* pawn = turn.Find(pawnId);
    if (!pawnId || (pawn && pawn->IsShadow)) continue;
    // A pawn that the turn does not hold still counts, with its owner taken from its id.
    Name owner = pawn ? pawn->PlayerId : Name(OwnerOf(pawnId));
    ++(owner == viewerId ? losses.blue : losses.red);
  }
  return losses;
}

}  // namespace match
