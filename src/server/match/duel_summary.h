#pragma once
// What a finished duel leaves in the books of its players, read from its turns by the rules: once, for quests,
// careers and achievements alike.

#include "core/achievements/achievement_turn_analyzer.h"
#include "core/model/server_records.h"
#include "core/report/match_summary_tally.h"
#include "server/match/duel.h"

namespace server {

class DuelSummary {
 public:
  DuelSummary(const Duel& duel, const Outcome& outcome, std::int64_t endedAt);  // the duel has to outlive this

  const Duel& duel() const { return _duel; }
  const UserId& WinnerId() const { return _outcome.winnerId; }
  std::int64_t EndedAt() const { return _endedAt; }
  core::MatchRecord RecordOf(const Seat& seat) const;  // but for its key and the rating
  std::vector<std::string> ChampionsOf(const Seat& seat) const;
  core::AchievementTally TallyOf(const Seat& seat) const;

 private:
  std::vector<std::string> ChampionNamesOf(const Seat& seat) const;
  void AddCourse(core::MatchRecord& record) const;

  const Duel& _duel;
  Outcome _outcome;
  std::int64_t _endedAt;
  core::MatchSummaryTally _course;
  core::AchievementTurnAnalyzer::Tallies _tallies;
};

}  // namespace server
