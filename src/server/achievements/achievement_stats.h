#pragma once
// What counts for which stat of the achievements, beyond what the rules read from a duel's turns.

#include "core/achievements/achievement_tally.h"
#include "core/model/server_records.h"
#include "server/players/user.h"

namespace server {

struct Career;
struct CommonItems;

void RaiseStat(core::StatTotals& totals, std::string_view stat, std::int64_t atLeast);

void CountDuelStats(core::StatTotals& totals, const core::MatchRecord& match, const core::AchievementTally& turns);
void CountTournamentStats(core::StatTotals& totals, int rank, int entrants);

// What follows from how the player stands now: solved puzzles, and level, rating, belongings. No total ever falls.
void CountMedalStats(core::StatTotals& totals, const Medals& medals);
void CountStandingStats(core::StatTotals& totals, const User& user, const Career& career, const CommonItems& common);

}  // namespace server
