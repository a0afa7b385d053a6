/*
 * Folds one turn at a time into a running summary of a two-player match. RecordTurn builds a fresh
 * report from the state before the turn and its result, then hands it to helpers that add to the
 * same tally. Their order matters: kills and deaths come first because they create the pawn
 * entries that the level and summon steps look up, and momentum comes before moments because a
 * moment's turn number is read from the length of the momentum list.
 */
#include "core/report/match_summary_tally.h"

#include <algorithm>
#include <cmath>

#include "core/model/events_of.h"
#include "core/report/match_report_builder.h"
#include "core/report/momentum_calculator.h"

namespace core {
namespace {

constexpr std::string_view summoner = "kyria";  // whose creatures' kills are hers

bool IsChampion(const MatchChampionStats& line) { return !line.IsKing && !line.IsShadow && !line.IsSummon; }

void AddKillsAndDeaths(MatchSummaryTally& tally, const MatchReport& turn) {
  for (const MatchChampionStats& line : turn.Champions) {
    if (!IsChampion(line)) continue;
    // Asked before the lookup below, since operator[] inserts an entry and the pawn would no
    // longer look new.
    bool isNew = !tally.Pawns.Contains(line.PawnId.Text());
    MatchSummaryPawn& pawn = tally.Pawns[line.PawnId.Text()];
    if (isNew) pawn.Template = line.Template, pawn.PlayerId = line.PlayerId;
    pawn.Kills += line.Kills;
    pawn.Deaths += line.Deaths;
  }
}

void NoteLevels(MatchSummaryTally& tally, const TurnEvents& events) {
  for (const EvolveEvent& evolution : EventsOf<EvolveEvent>(events)) {
    MatchSummaryPawn* pawn = tally.Pawns.Find(evolution.PawnId.Text());
    if (!pawn) continue;
    auto level = static_cast<EvolutionLevel>(evolution.NewLevel);
    // An order of 0 means not reached yet, so a repeated event changes nothing. Counting up before
    // assigning makes a player's first gold champion 1 and the second 2.
    if (level == EvolutionLevel::Gold && pawn->Lv3Order == 0) pawn->Lv3Order = ++tally.Lv3Count[pawn->PlayerId.Text()];
    if (level == EvolutionLevel::Silver && pawn->Lv2Order == 0)
      pawn->Lv2Order = ++tally.Lv2Count[pawn->PlayerId.Text()];
  }
}

void CreditSummoner(MatchSummaryTally& tally, base::Name playerId) {
  for (auto& [id, pawn] : tally.Pawns)
    if (pawn.PlayerId == playerId && MatchReportBuilder::IsTemplateOf(pawn.Template.Text(), summoner)) {
      // One kill goes to one pawn, hence the return; a player without such a champion gets no
      // credit.
      ++pawn.Kills;
      return;
    }
}

void CreditSummonKills(MatchSummaryTally& tally, const MatchReport& turn) {
  for (const MatchMoment& moment : turn.Moments) {
    const MatchChampionStats* killer =
        moment.Kind == MatchMomentKind::Kill ? turn.FindChampion(moment.ActorId) : nullptr;
    if (killer && killer->IsSummon) CreditSummoner(tally, killer->PlayerId);
  }
}

void AddMomentum(MatchSummaryTally& tally, const MatchReport& turn) {
  base::Name other = turn.OtherPlayer(tally.PlayerA).value_or(base::Name());
  auto curve = MomentumCalculator::Compute(turn, tally.PlayerA, other);
  // The first turn adds two points, its start and its end, and later turns one, so three turns
  // make four. Both front and back need at least one point in the curve.
  if (tally.Momentum.empty()) tally.Momentum.push_back(MatchSummaryTally::Round(curve.front().Delta));
  tally.Momentum.push_back(MatchSummaryTally::Round(curve.back().Delta));
}

base::Name NameOf(const MatchChampionStats* line, base::Name otherwise) {
  if (!line) return otherwise;
  return line->IsKing ? "king" : line->Template;
}
base::Name PlayerOf(const MatchChampionStats* line, std::optional<base::Name> otherwise) {
  return line ? line->PlayerId : otherwise.value_or(base::Name());
}

void AddMoments(MatchSummaryTally& tally, const MatchReport& turn) {
  // With the start in the list, two points mean turn 1 and three mean turn 2.
  int number = std::max(1, static_cast<int>(tally.Momentum.size()) - 1);
  for (const MatchMoment& moment : turn.Moments) {
    if (tally.Moments.size() >= MatchSummaryTally::MaxMoments) return;
    if (moment.Kind == MatchMomentKind::Summon || moment.Kind == MatchMomentKind::Resummon) continue;
    const MatchChampionStats *actor = turn.FindChampion(moment.ActorId), *target = turn.FindChampion(moment.TargetId);
    if (target && target->IsShadow) continue;
    tally.Moments.push_back({.Turn = number,
                             .Kind = std::string(base::NameOf(moment.Kind)),
                             .Actor = NameOf(actor, moment.ActorTemplate),
                             .ActorPlayerId = PlayerOf(actor, moment.ActorPlayerId),
                             .Target = NameOf(target, moment.TargetTemplate),
                             .TargetPlayerId = PlayerOf(target, moment.TargetPlayerId),
                             .Level = moment.Level});
  }
}

}  // namespace

void MatchSummaryTally::RecordTurn(MatchSummaryTally& tally, const GameState& pre, const TurnResult& result) {
  if (pre.Players.size() != 2) return;
  if (!tally.PlayerA) tally.PlayerA = pre.Players[0].Id;
  MatchReportBuilder turn;
  turn.Start(pre);
  turn.Record(result);
  AddKillsAndDeaths(tally, turn.Report);
  NoteLevels(tally, result.Events);
  CreditSummonKills(tally, turn.Report);
  AddMomentum(tally, turn.Report);
  AddMoments(tally, turn.Report);
}

float MatchSummaryTally::Round(float v) {
  // Doubles keep the product from being rounded to float before the halves are judged: 0.125
  // becomes 12.5, then 12, then 0.12.
  return static_cast<float>(std::nearbyint(static_cast<double>(v) * 100) / 100);
}

}  // namespace core
