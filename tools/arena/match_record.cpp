/*
 * Gathers the turns of a match and prints them as a report: a table for each team, the notable
 * moments, a curve of who was ahead, and the achievements earned. Every turn feeds both the
 * report's builder and the achievement tallies, which the printing only reads. Turns should
 * therefore be added one after the other, each once, before anything is printed.
 */
#include "match_record.h"

#include <iomanip>
#include <iostream>

#include "base/maths.h"
#include "base/text.h"
#include "content/catalogues.h"
#include "core/report/match_report_summons.h"
#include "core/report/momentum_calculator.h"

namespace arena {
namespace {

using core::MatchReportSummons;

std::string Title(const core::MatchReport& report, base::Name playerId) {
  const base::Name* name = report.PlayerNames.Find(playerId.Text());
  // A player with no name, or an empty one, appears under his id.
  return name && *name ? name->String() : playerId.String();
}

std::string Champion(base::Name pawnTemplate) {
  return std::string(MatchReportSummons::BaseTemplate(pawnTemplate.Text()));
}

// "player1's wakz"
std::string Who(const core::MatchReport& report, std::optional<base::Name> playerId, base::Name pawnTemplate) {
  return Title(report, playerId.value_or(base::Name())) + "'s " + Champion(pawnTemplate);
}

}  // namespace

void MatchRecord::Add(const core::GameState& before, const core::TurnResult& result) {
  _builder.Record(result);
  core::AchievementTurnAnalyzer::RecordTurn(before, result, _tallies);
  // The end is tallied only with the turn that finishes the game; a match broken off earlier never
  // gets this step.
  if (result.NewState.Phase == core::GamePhase::Finished)
    core::AchievementTurnAnalyzer::RecordGameEnd(result.NewState, _tallies);
}

void MatchRecord::Print(std::ostream& to) const {
  PrintTeams(to);
  PrintMoments(to);
  PrintMomentum(to);
  PrintAchievements(to);
}

void MatchRecord::PrintTeams(std::ostream& to) const {
  const core::MatchReport& report = _builder.Report;
  auto champions = content::Get().pawns.GetAllPawnTemplates();
  // Worked out once for the whole report and then used for the rows of every team.
  auto owners = MatchReportSummons::ResolveOwners(report, champions);
  for (base::Name player : report.PlayerIds) {
    // The title's 12 columns match the two spaces and 10 columns of the rows below, and the
    // headings are as wide as their numbers. A width holds for one output only, but left and right
    // stay in force, so they are switched back each time.
    to << "\n"
       << std::left << std::setw(12) << Title(report, player) << std::right
       << " level  kills deaths   won  lost  energy spells\n";
    for (const core::MatchChampionStats& row : MatchReportSummons::TeamRows(report, player, owners, champions))
      to << "  " << std::left << std::setw(10) << Champion(row.Template) << std::right << std::setw(6) << row.Level
         << std::setw(7) << row.Kills << std::setw(7) << row.Deaths << std::setw(6) << row.DuelsWon << std::setw(6)
         << row.DuelsLost << std::setw(8) << row.Energy << std::setw(7) << row.Spells << (row.Alive ? "" : "  dead")
         << "\n";
  }
}

void MatchRecord::PrintMoments(std::ostream& to) const {
  const core::MatchReport& report = _builder.Report;
  to << "\n";
  for (const core::MatchMoment& moment : report.Moments) {
    to << "turn " << std::setw(2) << moment.Turn << "  " << base::Lower(base::NameOf(moment.Kind));
    // Actor, target and detail are each optional; a moment without them is just its turn and kind.
    if (moment.ActorId) to << " by " << Who(report, moment.ActorPlayerId, moment.ActorTemplate);
    if (moment.TargetId) to << " of " << Who(report, moment.TargetPlayerId, moment.TargetTemplate);
    if (moment.Detail) to << " (" << moment.Detail.Text() << ")";
    to << "\n";
  }
}

// A column for each turn: high where the first player is ahead.
void MatchRecord::PrintMomentum(std::ostream& to) const {
  const core::MatchReport& report = _builder.Report;
  // The curve sets one player against another, so other numbers of players get none.
  if (report.PlayerIds.size() != 2) return;
  constexpr const char* columns[] = {"▁", "▂", "▃", "▄", "▅", "▆", "▇", "█"};
  const float limit = core::MomentumWeights().Clamp;
  auto curve = core::MomentumCalculator::Compute(report, report.PlayerIds[0], report.PlayerIds[1]);
  to << "\nmomentum of " << Title(report, report.PlayerIds[0]) << "  ";
  // Maps a lead from -limit to limit onto 0 to 8: a balance gives 4, half the limit 6. The full
  // limit would give 8, one past the last column, and is held at 7.
  for (const core::MomentumTurn& turn : curve)
    to << columns[base::Clamp(static_cast<int>((turn.Delta / limit + 1) * 4), 0, 7)];
  to << "  " << base::FormatNumber(curve.front().Delta, "0.0") << " to "
     << base::FormatNumber(curve.back().Delta, "0.0") << "\n";
}

// As if it had been the player's first match.
void MatchRecord::PrintAchievements(std::ostream& to) const {
  for (const auto& [player, tally] : _tallies) {
    // Inserting keeps entries that are already there, so a key found in both maps retains its
    // value from Add.
    core::StatTotals totals = tally.Add;
    totals.insert(tally.Max.begin(), tally.Max.end());
    // The empty second argument means that nothing was reached before, so whatever the totals
    // suffice for is listed as new.
    auto reached = core::AchievementCatalog::NewlyReached(totals, {});
    to << Title(_builder.Report, player) << " earned " << (reached.empty() ? "nothing" : base::Join(reached, ", "))
       << "\n";
  }
}

}  // namespace arena
