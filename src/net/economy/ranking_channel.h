#pragma once
// The ladder with its seasons, and how many players are online.

#include "base/event.h"
#include "net/connection/connection.h"
#include "net/wire/ranking_records.h"

namespace net {

class RankingChannel {
 public:
  RankingChannel(Connection& server, Dispatcher& dispatcher);

  void GetRanking();
  void GetOnlineCount();
  void ClaimSeasonReward(const std::string& seasonId);
  // The page that answers bears the number that the caller gave.
  void GetRankingPage(int offset, int count, int requestId);
  void SearchRanking(const Text& search, int requestId);
  void GetRankingAround(const Text& aroundUserId, int requestId);

  base::Event<const RankingResult&> OnRankingReceived;
  base::Event<const std::optional<SeasonInfo>&, const std::vector<SeasonRewardInfo>&> OnSeasonInfoReceived;
  base::Event<int /*players, -1 if unknown*/> OnOnlineCount;
  base::Event<const RankingPageInfo&> OnRankingPage;
  base::Event<const SeasonRewardClaimed&> OnSeasonRewardClaimed;

 private:
  Connection& _server;
};

}  // namespace net
