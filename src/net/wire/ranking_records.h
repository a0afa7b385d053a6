/*
 * Carries standings and season prizes: `RankingPageInfo` answers a numbered request for a page,
 * while `RankingResult` brings the top, the player's surroundings and the season in one message.
 * Both use `RankingEntryInfo` for their rows. Season prizes build on `Prizes` and `RankPrizes`,
 * and a claim is answered by `SeasonRewardClaimed`.
 */
#pragma once
// The ladder and its seasons.

#include "net/wire/absent.h"
#include "net/wire/prizes.h"

namespace net {

using SeasonTierInfo = RankPrizes;

struct SeasonInfo {
  std::string seasonId;
  std::string name;
  std::string startsAt;
  std::string endsAt;
  bool started = false;
  // Order counts where ranges overlap, as `TierFor` returns the first match: with tiers 1 to 1 and
  // 1 to 10, rank 1 gets the first and rank 2 the second.
  std::vector<SeasonTierInfo> tiers;
  // An index into `tiers`, so 0 is a real tier and -1 stands for none. Test it before indexing.
  int myTierIndex = -1;
  FIELDS(SeasonInfo, seasonId, name, startsAt, endsAt, started, tiers, myTierIndex)
};

// The reward of a closed season.
struct SeasonRewardInfo : Prizes {
  std::string seasonId;
  std::string seasonName;
  int rank = 0;
  int totalPlayers = 0;
  FIELDS_AFTER(Prizes, SeasonRewardInfo, seasonId, seasonName, rank, totalPlayers)
};

struct RankingEntryInfo {
  int rank = 0;
  std::string userId;
  std::string username;
  int eloRating = 0;
  int rankedWins = 0;
  int rankedLosses = 0;
  int rankedDraws = 0;
  std::string avatarId;
  std::string borderId;
  std::string nameStyleId;
  FIELDS(RankingEntryInfo, rank, userId, username, eloRating, rankedWins, rankedLosses, rankedDraws, avatarId, borderId,
         nameStyleId)
};

struct RankingPageInfo {
  static constexpr std::string_view type = "rankingPage";
  static constexpr bool writesDefaults = true;
  int requestId = 0;  // as asked
  std::string mode;   // "search", "around" or "page"
  std::string query;
  std::string aroundUserId;
  int offset = 0;
  int totalPlayers = 0;
  std::vector<RankingEntryInfo> entries;
  FIELDS(RankingPageInfo, requestId, mode, query, aroundUserId, offset, totalPlayers, entries)
};

struct RankingResult {
  static constexpr std::string_view type = "rankingResult";
  std::vector<RankingEntryInfo> topPlayers;
  std::vector<RankingEntryInfo> aroundPlayer;
  int playerRank = 0;
  int totalPlayers = 0;
  int onlineCount = -1;  // unknown
  std::optional<SeasonInfo> season;
  std::vector<SeasonRewardInfo> seasonRewards;
  FIELDS(RankingResult, topPlayers, aroundPlayer, playerRank, totalPlayers, onlineCount, season, seasonRewards)
};

struct OnlineCount {
  static constexpr std::string_view type = "onlineCount";
  // Stays at -1 when the key doesn't come, which keeps it apart from a true count of 0.
  int onlineCount = -1;
  FIELDS(OnlineCount, onlineCount)
};

struct SeasonRewardClaimed {
  static constexpr std::string_view type = "seasonRewardClaimed";
  bool success = false;
  Text error;
  // Three of the fields of `Prizes`, repeated instead of inherited, so chests and items have no
  // key here.
  int gold = 0;
  int diamonds = 0;
  int xp = 0;
  std::string seasonId;
  Text seasonName;
  int rank = 0;
  FIELDS(SeasonRewardClaimed, success, error, gold, diamonds, xp, seasonId, seasonName, rank)
};

}  // namespace net
