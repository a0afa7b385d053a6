// Duels won, and what led to them.
#include <algorithm>

#include "core/achievements/turn_stats.h"
#include "core/report/match_report_builder.h"
#include "core/rules/duel_calculator.h"

namespace core {
namespace {

using Pawns = base::OrderedSet<base::Name>;

// What pawns did this turn before they duelled.
struct Preludes {
  // The first set holds the allies that were swapped, the others the pawns that acted. A pawn in
  // farBonds is in bonds as well.
  Pawns swappedBySharks, jetpacks, stunnedByJetpack, bonds, farBonds;

  explicit Preludes(const TurnStats& turn) {
    for (const SwapEvent& swap : turn.All<SwapEvent>())
      if (turn.Base(swap.CasterId) == "shark" && !turn.AreEnemies(swap.CasterId, swap.TargetPawnId))
        swappedBySharks.Add(swap.TargetPawnId);
    for (const SpellCastEvent& cast : turn.All<SpellCastEvent>()) {
      // A bond is far from a distance of 8 upwards: 8 counts, 7 does not. A cast without a
      // starting position is still a bond, but never a far one.
      constexpr int far = 8;
      if (cast.SpellId == "jetpack") jetpacks.Add(cast.CasterId);
      if (cast.SpellId != "joel_bond") continue;
      bonds.Add(cast.CasterId);
      if (cast.DashFromPosition && cast.DashFromPosition->DistanceTo(cast.TargetPosition) >= far)
        farBonds.Add(cast.CasterId);
    }
    // Stores the pawn that stunned, not its victim, so that RecordWin can look up the winner's id.
    // Stunning an ally does not count.
    for (const StatusEffectAppliedEvent& effect : turn.All<StatusEffectAppliedEvent>())
      if (effect.SourceSpellId == "jetpack" && TurnStats::IsStun(effect.EffectType) &&
          turn.AreEnemies(effect.SourcePawnId, effect.TargetPawnId))
        stunnedByJetpack.Add(effect.SourcePawnId);
  }
};

void RecordWin(TurnStats& turn, const DuelParticipant& winner, const Preludes& preludes) {
  base::Name id = winner.PawnId;
  std::string_view champion = turn.Base(id);
  // Goes to the player's total, the next line to a count for the champion. The "duels_won" that
  // tioo gets further down is a third one, a challenge with tiers, despite the equal name.
  turn.Inc(id, "duels_won");
  turn.Challenge(id, ChampionChallenges::Duels);
  if (turn.IsShadow(id)) turn.Flag(id, "TIOO_SHADOW_DUEL");
  if (preludes.swappedBySharks.Contains(id)) turn.Flag(id, "SHARK_SWAP_DUEL");
  if (champion == "tioo") turn.Challenge(id, "duels_won");
  if (champion == "sakor" && winner.Score >= 10) turn.Flag(id, "SAKOR_DUEL_10");
  if (champion == "joel" && preludes.bonds.Contains(id)) turn.Challenge(id, "bond_duels");
  if (champion == "joel" && preludes.farBonds.Contains(id)) turn.Flag(id, "JOEL_BOND_DUEL");
  // Everything below is for narkuss alone, so rules for other champions have to stand above this
  // line.
  if (champion != "narkuss") return;
  // Casting is not enough: the same pawn's jetpack must also have stunned an enemy this turn,
  // though not necessarily the one it beat.
  if (preludes.jetpacks.Contains(id) && preludes.stunnedByJetpack.Contains(id)) turn.Flag(id, "NARKUSS_JETPACK");
  if (turn.HasOrHadEffect(id, StatusEffectType::WinAllDuels)) turn.Challenge(id, "god_duels");
}

void RecordWins(TurnStats& turn) {
  // Gathered once from the whole turn before any duel is looked at, as each win is checked against
  // it.
  Preludes preludes(turn);
  base::OrderedMap<int, base::Name> wins;
  for (const DuelEvent& duel : turn.All<DuelEvent>())
    for (const DuelParticipant& one : MatchReportBuilder::Participants(duel)) {
      // A winner without an owner is skipped, because there is no player to credit.
      if (!one.IsWinner || !turn.Owner(one.PawnId)) continue;
      RecordWin(turn, one, preludes);
      ++wins[one.PawnId];
    }
  // The wins are those of one pawn in one turn. Two narkuss with two wins each do not reach the
  // three.
  for (const auto& [pawnId, count] : wins)
    if (count >= 3 && turn.Base(pawnId) == "narkuss") turn.Flag(pawnId, "NARKUSS_CARNAGE");
}

// Whoever kills it: the hook gets the credit.
void RecordHookedVictims(TurnStats& turn) {
  // Looked up by victim, giving the pawn that hooked it. The lookup is made only for kills in a
  // duel, so a hooked pawn that dies otherwise brings nothing.
  auto hookers = turn.Hookers();
  for (const MatchMoment& death : turn.deaths) {
    const base::Name* hooker =
        death.Kind == MatchMomentKind::Kill && TurnStats::IsDuel(death) ? hookers.Find(death.TargetId) : nullptr;
    if (!hooker) continue;
    turn.Inc(*hooker, "jiraya_hook_duel");
    turn.Challenge(*hooker, "hook_duel");
  }
}

// Returns the first duel that the pawn took part in, or null when it did not fight, which
// RecordSwapSaves takes as no save.
const DuelEvent* FindDuelOf(const TurnStats& turn, base::Name pawnId) {
  for (const DuelEvent& duel : turn.All<DuelEvent>())
    for (const DuelParticipant& one : MatchReportBuilder::Participants(duel))
      if (one.PawnId == pawnId) return &duel;
  return nullptr;
}

const Pawn* FindOpponent(const TurnStats& turn, const DuelEvent& duel, base::Name pawnId) {
  for (const DuelParticipant& one : MatchReportBuilder::Participants(duel)) {
    // Allies in the same duel are passed over, so the first enemy found stands for the other side.
    if (one.PawnId == pawnId || !turn.AreEnemies(one.PawnId, pawnId)) continue;
    // The state after the turn comes first. An enemy that is gone by then, for instance killed in
    // this very duel, is taken from the state before.
    const Pawn* after = turn.after.FindPawn(one.PawnId);
    return after ? after : turn.before.FindPawn(one.PawnId);
  }
  return nullptr;
}

// A shark that took an ally's place in a duel which the ally would not have won.
void RecordSwapSaves(TurnStats& turn) {
  for (const SwapEvent& swap : turn.All<SwapEvent>()) {
    if (turn.Base(swap.CasterId) != "shark" || turn.AreEnemies(swap.CasterId, swap.TargetPawnId)) continue;
    const DuelEvent* duel = FindDuelOf(turn, swap.CasterId);
    const Pawn *ally = turn.after.FindPawn(swap.TargetPawnId),
               *enemy = duel ? FindOpponent(turn, *duel, swap.CasterId) : nullptr;
    // Plays the duel again with the ally in the shark's place. Any result but a win for the ally
    // counts as a save, so a draw does too. The ally must still be on the board after the turn,
    // and the shark must have met an enemy.
    if (ally && enemy && DuelCalculator::ResolveDuel(*ally, *enemy).WinnerId != ally->Id)
      turn.Challenge(swap.CasterId, "swap_saves");
  }
}

}  // namespace

void RecordDuels(TurnStats& turn) {
  RecordWins(turn);
  RecordHookedVictims(turn);
  RecordSwapSaves(turn);
}

}  // namespace core
