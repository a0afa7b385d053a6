#pragma once

#include <map>

#include "net/wire/lobby_records.h"

namespace net {

// The records of all players met in matches.
class PlayerStats {
 public:
  void CachePlayerStats(const std::vector<PlayerStatsInfo>& stats);
  const PlayerStatsInfo* GetPlayerStats(const std::string& userId) const;  // none for a stranger

 private:
  std::map<std::string, PlayerStatsInfo> _byUser;
};

}  // namespace net
