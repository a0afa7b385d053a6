#pragma once
// One season follows the other. When one closes, every final rank goes into its player's career and earns a reward that
// waits to be claimed, and all ratings go halfway back to where everybody starts.

#include "net/wire/ranking_records.h"
#include "server/clock.h"
#include "server/players/user.h"

namespace server {

class Careers;
class LadderStandings;
class Store;
class Users;
struct LadderRules;

class Seasons {
 public:
  struct Parts {
    Store& store;
    Clock& clock;
    Users& users;
    Careers& careers;
    LadderStandings& standings;
    const LadderRules& rules;
  };
  explicit Seasons(const Parts& parts) : _parts(parts) {}

  void GoOn();  // when the server starts
  void Close(std::int64_t pause = 0);  // now; the next one begins after the pause

  net::SeasonInfo Tell(const User& user, int rank);
  std::vector<net::SeasonRewardInfo> RewardsOf(const UserId& userId);  // unclaimed, the oldest first
  std::optional<net::SeasonRewardInfo> TakeReward(const UserId& userId, const std::string& seasonId);

 private:
  struct Season;
  Season Current();
  void Open(int number, std::int64_t startsAt);
  void Seal(const Season& season, const net::RankingEntryInfo& entry, int totalPlayers);
  std::string NameOf(const std::string& seasonId, const User& user) const;

  Parts _parts;
  Clock::Timer _end;
};

}  // namespace server
