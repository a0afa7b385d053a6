#pragma once
// How players rise: experience, levels and the rating.

#include <vector>

#include "server/data.h"
#include "server/players/user.h"

namespace server {

int XpForNextLevel(const Economy& economy, int level);  // 0 at the last level

// Adds experience and what every new level brings. Gives those levels.
std::vector<net::LevelRewardInfo> GainXp(User& user, int xp, const Economy& economy);

// What a match between two ratings changes; `score` is 1 for a win, 0.5 for a draw, 0 for a loss.
int RatingChange(int own, int others, double score);
double ScoreOf(const UserId& userId, const UserId& winnerId);  // without a winner it is a draw
void CountRanked(User& user, double score);

}  // namespace server
