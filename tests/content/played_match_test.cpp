// Whole matches of the game's champions, played by opponents that hardly think.
#include <doctest/doctest.h>

#include <numeric>

#include "base/json.h"
#include "content/lint/trial_duel.h"
#include "core/achievements/achievement_turn_analyzer.h"
#include "core/ai/simple_ai.h"
#include "core/planning/local_action_server.h"
#include "core/report/match_report_builder.h"
#include "core/report/match_summary_tally.h"
#include "core/report/momentum_calculator.h"
#include "core/rules/turn_resolver.h"

using namespace core;

namespace {

// Line-ups and levels are drawn from the caller's generator, so one seed gives one match. The
// passive effects are added last, when the levels are settled.
GameState NewMatch(base::Random& random) {
  GameState state = content::NewDuel(content::MixedLineUps(random));
  for (Pawn& pawn : state.Pawns)
    if (!pawn.IsKing && random.Below(2)) pawn.SetStartingLevel(EvolutionLevel::Gold);
  TurnResolver::EnsurePassiveSpellEffects(state);
  return state;
}

template <class Field>
int Sum(const MatchReport& report, Field MatchChampionStats::*field) {
  return std::transform_reduce(report.Champions.begin(), report.Champions.end(), 0, std::plus(),
                               [field](const auto& line) { return line.*field; });
}
int Count(const MatchReport& report, MatchMomentKind kind) {
  return static_cast<int>(std::ranges::count(report.Moments, kind, &MatchMoment::Kind));
}
// Adds up one stat over the players' tallies, since the report is compared by its total for both
// sides.
std::int64_t Count(const AchievementTurnAnalyzer::Tallies& tallies, std::string_view stat) {
  return std::transform_reduce(tallies.begin(), tallies.end(), std::int64_t{0}, std::plus(),
                               [stat](const auto& entry) { return entry.second.Get(stat); });
}

// What arrives at a player: the turn as it travels, without what is hidden.
TurnResult Sent(const TurnResult& result, const GameState& before, base::Name playerId) {
  // The filter needs the state from before the turn. Writing to JSON and reading back makes sure
  // that the client's report rests on nothing that gets lost on the way; ParseJson returns a
  // problem, so false means it was read.
  TurnResult view;
  CHECK_FALSE(base::ParseJson(base::WriteJson(result.FilterForPlayer(playerId, &before)), view));
  return view;
}

}  // namespace

TEST_CASE("the totals of whole matches add up, and both sides read the same report") {
  for (int match = 0; match < 8; ++match) {
    CAPTURE(match);
    // The match number is the seed, and CAPTURE prints it, so a failing match can be played again.
    // The opponent draws from the same generator as the line-ups.
    base::Random random(static_cast<std::uint64_t>(match));
    GameState state = NewMatch(random);
    SimpleAI opponent(random);
    LocalActionServer planner;
    TurnResolver resolver;
    MatchReportBuilder server, client;
    server.Start(state);
    client.Start(state);
    AchievementTurnAnalyzer::Tallies tallies;
    MatchSummaryTally summary;
    int turns = 0;
    // A match that nobody wins is cut off after 25 turns; the sums below must hold for an
    // unfinished one, too.
    for (; turns < 25 && state.Phase != GamePhase::Finished; ++turns) {
      std::vector<PlayerActions> plans;
      // Both players plan from the same state, before anything is resolved.
      for (const Player& player : state.Players) plans.push_back(opponent.GenerateActions(state, player.Id, planner));
      TurnResult result = resolver.Resolve(state, plans);
      server.Record(result);
      client.Record(Sent(result, state, "player2"));
      AchievementTurnAnalyzer::RecordTurn(state, result, tallies);
      MatchSummaryTally::RecordTurn(summary, state, result);
      // This must come last: the records above compare the result with the state before the turn,
      // and the move takes the new state out of the result.
      state = std::move(result.NewState);
    }

    const MatchReport& report = server.Report;
    CHECK(report.TurnCount() == turns);
    // The start is a snapshot of its own, so 25 turns give 26. The momentum below counts in the
    // same way.
    CHECK(report.Snapshots.size() == static_cast<std::size_t>(turns) + 1);
    // A moment is either a kill or a death without a killer, so deaths are the sum of both. Three
    // kills and one other death make four deaths in the champions' lines.
    int kills = Count(report, MatchMomentKind::Kill), deaths = kills + Count(report, MatchMomentKind::Death);
    CHECK(deaths > 0);
    CHECK(Sum(report, &MatchChampionStats::Kills) == kills);
    CHECK(Sum(report, &MatchChampionStats::Deaths) == deaths);
    CHECK(Sum(report, &MatchChampionStats::Evolves) == Count(report, MatchMomentKind::Evolve));
    CHECK(Sum(report, &MatchChampionStats::Revived) == Count(report, MatchMomentKind::Revive));
    CHECK(Sum(report, &MatchChampionStats::DuelsWon) == Count(tallies, "duels_won"));
    CHECK(Sum(report, &MatchChampionStats::Evolves) == Count(tallies, "evolves"));
    CHECK(Sum(report, &MatchChampionStats::Revived) == Count(tallies, "revives"));
    for (const MatchChampionStats& line : report.Champions) {
      const Pawn* pawn = state.FindPawn(line.PawnId);
      REQUIRE(pawn);
      CHECK(line.Alive == pawn->IsAlive);
      // A dead pawn has died at least once. A living one may have died and been revived, so
      // nothing more than zero can be asked of it.
      CHECK(line.Deaths >= (pawn->IsAlive ? 0 : 1));
    }
    CHECK(summary.Momentum.size() == static_cast<std::size_t>(turns) + 1);
    CHECK(summary.Momentum.back() ==
          MatchSummaryTally::Round(MomentumCalculator::Compute(report, "player1", "player2").back().Delta));

    // The client saw filtered turns alone, yet must reach the same moments, champions' lines and
    // winner as the server.
    CHECK(base::Same(report.Moments, client.Report.Moments));
    CHECK(base::Same(report.Champions, client.Report.Champions));
    CHECK(report.WinnerId == client.Report.WinnerId);
    // A stat kept as a maximum must belong to some achievement, or it would be recorded for
    // nothing.
    for (const auto& [player, tally] : tallies)
      for (const auto& [stat, value] : tally.Max) CHECK_FALSE(AchievementCatalog::ForStat(stat).empty());
  }
}
