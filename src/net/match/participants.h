#pragma once
// How both sides of the match that is played or watched present themselves. Kept until the next match.

#include <map>

#include "net/wire/account_records.h"
#include "net/wire/lobby_records.h"

namespace net {

struct SidesOfMatch;

struct Participant {
  Text Username;
  Text KingSkinId;
  Text AvatarId;  // of the local player's own items an empty one means: as equipped
  Text BorderId;
  Text NameStyleId;
  Text PlateId;
  Text RidozId;
  Text BoatId;
  std::optional<net::VoiceLoadout> VoiceLoadout;
};

struct Participants {
  Participant Local;  // for a watcher the first seat
  Participant Opponent;

  void TakeSeats(const SidesOfMatch& sides, bool isLocalFirst);
};

// The records of all players met in matches.
class PlayerStats {
 public:
  void CachePlayerStats(const std::vector<PlayerStatsInfo>& stats);
  const PlayerStatsInfo* GetPlayerStats(const std::string& userId) const;  // none for a stranger

 private:
  std::map<std::string, PlayerStatsInfo> _byUser;
};

}  // namespace net
