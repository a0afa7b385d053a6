#include "net/economy/ranking_channel.h"

#include "base/log.h"
#include "net/connection/dispatcher.h"

namespace net {

RankingChannel::RankingChannel(Connection& server, Dispatcher& dispatcher) : _server(server) {
  dispatcher.On("rankingResult", [this](const ServerMessage& message) {
    OnRankingReceived.Raise(OrEmpty(message.topPlayers), OrEmpty(message.aroundPlayer), message.playerRank,
                            message.totalPlayers);
    OnSeasonInfoReceived.Raise(message.season, OrEmpty(message.seasonRewards));
    OnOnlineCount.Raise(message.onlineCount);
  });
  dispatcher.On("onlineCount", [this](const ServerMessage& message) { OnOnlineCount.Raise(message.onlineCount); });
  dispatcher.On("rankingPage", [this](const ServerMessage& message) {
    RankingPageInfo page;
    if (auto error = base::ParseJson(message.rawJson, page))
      base::LogError("[Ranking] rankingPage illisible : " + *error);
    else
      OnRankingPage.Raise(page);
  });
  dispatcher.On("seasonRewardClaimed", [this](const ServerMessage& message) {
    if (!message.success)
      base::LogWarning("[Season] Claim failed (" + OrEmpty(message.seasonId) + "): " + OrEmpty(message.error));
    OnSeasonRewardClaimed.Raise(message.success, message.error,
                                {.seasonId = OrEmpty(message.seasonId),
                                 .seasonName = OrEmpty(message.seasonName),
                                 .rank = message.rank,
                                 .gold = message.gold,
                                 .xp = message.xp,
                                 .diamonds = message.diamonds});
  });
}

void RankingChannel::GetRanking() {
  _server.SendMessage("getRanking");
}
void RankingChannel::GetOnlineCount() {
  _server.SendMessage("getRanking", {{"onlineOnly", true}});
}

void RankingChannel::ClaimSeasonReward(const std::string& seasonId) {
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
