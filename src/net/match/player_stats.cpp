/*
 * Keeps the last record received for each user id, skipping records without one, and answers null
 * for an id never cached.
 */
#include "net/match/player_stats.h"

namespace net {

void PlayerStats::CachePlayerStats(const std::vector<PlayerStatsInfo>& stats) {
  for (const PlayerStatsInfo& player : stats)
    if (!player.userId.empty()) _byUser[player.userId] = player;
}

const PlayerStatsInfo* PlayerStats::GetPlayerStats(const std::string& userId) const {
  auto found = _byUser.find(userId);
  return found == _byUser.end() ? nullptr : &found->second;
}

}  // namespace net
