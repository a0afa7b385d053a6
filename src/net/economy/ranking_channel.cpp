/*
 * Asks the server for the ladder and for season rewards, and turns its answers into events. The
 * `getRanking` message serves the ladder, its pages, searches and the bare online count; its
 * fields alone tell these apart. Answers arrive through the handlers that the constructor
 * registers, separately from the requests.
 */
#include "net/economy/ranking_channel.h"

#include "base/log.h"
#include "net/connection/dispatcher.h"

namespace net {

RankingChannel::RankingChannel(Connection& server, Dispatcher& dispatcher) : _server(server) {
  // A ladder answer feeds three events, so whoever wants just the season or the online count
  // needn't listen for the ladder.
  dispatcher.On<RankingResult>([this](const RankingResult& ladder) {
    OnRankingReceived.Raise(ladder);
    OnSeasonInfoReceived.Raise(ladder.season, ladder.seasonRewards);
    OnOnlineCount.Raise(ladder.onlineCount);
  });
  dispatcher.On<OnlineCount>([this](const OnlineCount& online) { OnOnlineCount.Raise(online.onlineCount); });
  dispatcher.Raise(OnRankingPage);
  dispatcher.On<SeasonRewardClaimed>([this](const SeasonRewardClaimed& claim) {
    // A failed claim is logged and still raised, so listeners must look at `success`.
    if (!claim.success) base::LogWarning("[Season] Claim failed (" + claim.seasonId + "): " + OrEmpty(claim.error));
    OnSeasonRewardClaimed.Raise(claim);
  });
}

void RankingChannel::GetRanking() { _server.SendMessage("getRanking"); }
void RankingChannel::GetOnlineCount() { _server.SendMessage("getRanking", {{"onlineOnly", true}}); }

void RankingChannel::ClaimSeasonReward(const std::string& seasonId) {
  // An empty id is dropped here, without a message or an event.
  if (!seasonId.empty()) _server.SendMessage("claimSeasonReward", {{"seasonId", seasonId}});
}

void RankingChannel::GetRankingPage(int offset, int count, int requestId) {
  _server.SendMessage("getRanking", {{"offset", offset}, {"count", count}, {"requestId", requestId}});
}

void RankingChannel::SearchRanking(const Text& search, int requestId) {
  _server.SendMessage("getRanking", {{"search", OrEmpty(search)}, {"requestId", requestId}});
}

void RankingChannel::GetRankingAround(const Text& aroundUserId, int requestId) {
  _server.SendMessage("getRanking", {{"aroundUserId", aroundUserId}, {"requestId", requestId}});
}

}  // namespace net
