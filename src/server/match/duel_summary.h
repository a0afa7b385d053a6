#pragma once
// What a finished duel leaves in the books of its players, read from its turns by the rules: once, for quests,
// careers and achievements alike.

#include "core/achievements/achievement_turn_analyzer.h"
#include "core/model/server_records.h"
#include "core/report/match_summary_tally.h"
#include "server/match/duel.h"

namespace server {

// Told turn by turn, since a duel may have any number of them.
struct DuelCourse {
  core::MatchSummaryTally summary;
  core::AchievementTurnAnalyzer::Tallies tallies;

  void Add(const core::GameState& before, const core::TurnResult& turn);
  static DuelCourse Of(const Duel& duel);  // plays it again
};

class DuelSummary {
 public:
  // The duel has to outlive this.
  DuelSummary(const Duel& duel, DuelCourse course, const Outcome& outcome, std::int64_t endedAt);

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
  DuelCourse _course;
};

}  // namespace server
