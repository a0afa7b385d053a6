// Energy that pawns gathered or stole.
#include <algorithm>

#include "core/achievements/turn_stats.h"

namespace core {
namespace {

using Energy = base::OrderedMap<std::int64_t, base::Name>;

// Adds up what each pawn gained this turn from orbs, energy income and won duels, so that the
// harvest rules judge one sum: orbs of 4 and income of 3 give 7.
Energy GatheredByPawn(const TurnStats& turn) {
  Energy gathered;
  auto credit = [&gathered](base::Name pawnId, int amount) {
    // Entries appear only for a named pawn with a positive amount, so a duel without a winner,
    // which arrives here as an empty name, leaves no trace.
    if (pawnId && amount > 0) gathered[pawnId] += amount;
  };
  for (const EnergyCollectedEvent& orb : turn.All<EnergyCollectedEvent>()) credit(orb.PawnId, orb.Amount);
  for (const EnergyIncomeEvent& income : turn.All<EnergyIncomeEvent>()) credit(income.PawnId, income.Amount);
  for (const DuelEvent& duel : turn.All<DuelEvent>())
    credit(duel.WinnerId.value_or(base::Name()), duel.EnergyCollectedAmount);
  return gathered;
}

void RecordOrbs(TurnStats& turn) {
  // The orbs go to the player named in the event, whatever pawn picked them up, and a negative
  // amount counts as 0.
  for (const EnergyCollectedEvent& orb : turn.All<EnergyCollectedEvent>())
    if (orb.PlayerId) turn.Of(orb.PlayerId).Inc("orbs", std::max(0, orb.Amount));
}

void RecordHarvests(TurnStats& turn) {
  for (const auto& [pawnId, total] : GatheredByPawn(turn)) {
    std::string_view champion = turn.Base(pawnId);
    turn.Challenge(pawnId, ChampionChallenges::Energy, total);
    // InMatch adds this turn's total before the comparison, so 12 now after 18 earlier reaches 30.
    // The champion test has to come first, or other pawns would feed the counter.
    if (champion == "gobgg" && turn.InMatch(pawnId, "gob_energy", total) >= 30) turn.Flag(pawnId, "GOB_HARVEST_30");
    if (champion != "shark") continue;
    if (total >= 20) turn.Flag(pawnId, "SHARK_HARVEST_20");
    // The half is rounded down: a total of 7 adds 3.
    if (turn.HasOrHadEffect(pawnId, StatusEffectType::DoubleHarvest))
      turn.Challenge(pawnId, "harvest_extra", total / 2);
  }
}

void RecordThefts(TurnStats& turn) {
  // Because the spell is part of the key, thefts of 2 and 1 by one spell reach the 3 needed below,
  // but by two different spells they do not.
  std::map<std::pair<std::string_view, std::string_view>, std::int64_t> stolen;  // by thief and spell
  for (const EnergyStealEvent& theft : turn.All<EnergyStealEvent>())
    if (turn.Base(theft.SourcePawnId) == "tioo")
      stolen[{theft.SourcePawnId.Text(), theft.SpellId.Text()}] += std::max(0, theft.Amount);
  for (const auto& [who, total] : stolen) {
    turn.Inc(who.first, "tioo_stolen", total);
    turn.Challenge(who.first, "stolen", total);
    if (total >= 3) turn.Flag(who.first, "TIOO_STEAL_3");
  }
}

}  // namespace

void RecordEconomy(TurnStats& turn) {
  RecordOrbs(turn);
  RecordHarvests(turn);
  RecordThefts(turn);
}

}  // namespace core
