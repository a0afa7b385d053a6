#pragma once
// What remains of a match: its report, who was ahead when, and what its players earned.

#include <iosfwd>

#include "core/achievements/achievement_turn_analyzer.h"
#include "core/report/match_report_builder.h"

namespace arena {

class MatchRecord {
 public:
  explicit MatchRecord(const core::GameState& start) { _builder.Start(start); }

  void Add(const core::GameState& before, const core::TurnResult& result);
  void Print(std::ostream& to) const;

 private:
  void PrintTeams(std::ostream& to) const;
  void PrintMoments(std::ostream& to) const;
  void PrintMomentum(std::ostream& to) const;
  void PrintAchievements(std::ostream& to) const;

  core::MatchReportBuilder _builder;
  core::AchievementTurnAnalyzer::Tallies _tallies;
};

}  // namespace arena
