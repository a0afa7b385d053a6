/*
 * Carries what is shown of a player: a profile with careers and past seasons, and a paged list of
 * finished matches. `PlayerProfileAnswer` wraps the optional `PlayerProfileInfo` and repeats the
 * user id, so an answer names its player even without a profile. `MatchHistoryPage` holds entries
 * told from the side of the player in their `UserId`, and its `lastKey` leads to the next page. An
 * entry's result is worked out from its ids and isn't stored.
 */
#pragma once
// A player's public profile and match history.

#include <cstdint>
#include <map>

#include "core/model/puzzle_data.h"
#include "core/model/server_records.h"
#include "net/wire/absent.h"

namespace net {

struct ChampionCareer {
  std::string id;
  int games = 0;
  int wins = 0;
  int draws = 0;
  int losses = 0;
  std::string lastPlayed;
  // Can be less than `games`, so averages divide by this one: 10 kills with `games` 20 and
  // `statGames` 5 are 2 a game, not 0.5.
  int statGames = 0;  // those with kills and deaths recorded
  int kills = 0;
  int deaths = 0;
  std::map<std::string, std::int64_t> eternals;  // lifetime counters
  FIELDS(ChampionCareer, id, games, wins, draws, losses, lastPlayed, statGames, kills, deaths, eternals)
};

struct EloPoint {
  std::string t;
  int elo = 0;
  FIELDS(EloPoint, t, elo)
};

struct SeasonCareer {
  std::string seasonId;
  std::string seasonName;
  int eloRating = 0;
  int rank = 0;
  int totalPlayers = 0;
  int wins = 0;
  int losses = 0;
  int draws = 0;
  std::string sealedAt;
  FIELDS(SeasonCareer, seasonId, seasonName, eloRating, rank, totalPlayers, wins, losses, draws, sealedAt)
};

// `DescribedFields` is defined by the FIELDS_OF list in records.cpp. A field added here has to be
// named there too, or it doesn't travel.
struct PlayerProfileInfo {
  std::string userId;
  bool isSelf = false;
  std::string username;
  std::string avatarId;
  std::string borderId;
  std::string nameStyleId;
  std::string plateId;
  std::string kingSkinId;
  std::string ridozId;
  std::string boatId;
  Texts throneChampions;  // absent: no throne room to visit
  Texts throneSkins;
  int level = 0;
  int xp = 0;
  int xpForNextLevel = 0;  // 0 at the last level
  std::string createdAt;
  std::int64_t playSeconds = 0;
  bool online = false;
  std::string titleId;
  std::vector<std::string> showcase;
  std::vector<std::string> unlockedPawns;
  std::vector<std::string> unlockedItems;
  int eloRating = 0;
  int rank = 0;  // 0: not ranked
  int totalRanked = 0;
  int seasonWins = 0;
  int seasonLosses = 0;
  int seasonDraws = 0;
  int games = 0;
  int wins = 0;
  int draws = 0;
  int losses = 0;
  int bestStreak = 0;
  int currentStreak = 0;
  double avgTurns = 0;
  std::vector<std::string> form;  // "W", "L" or a draw, the latest game first
  std::vector<ChampionCareer> champions;
  std::vector<EloPoint> eloSeries;  // the oldest first
  std::vector<SeasonCareer> seasons;
  static std::span<const base::Field> DescribedFields();
};

struct PlayerProfileAnswer {
  static constexpr std::string_view type = "playerProfile";
  // Makes `Letter` compare with no untouched record, so `found` is written also when it is false.
  static constexpr bool writesDefaults = true;
  std::string userId;
  bool found = false;
  std::optional<PlayerProfileInfo> profile;
  FIELDS(PlayerProfileAnswer, userId, found, profile)
};

using MatchMomentEntry = core::MatchRecordMoment;

struct MatchPawnStats {
  // `template` is a keyword of C++, so the field can't be spelled like its key, which begins
  // small.
  std::string Template;
  bool Mine = false;
  int Kills = 0;
  int Deaths = 0;
  FIELDS(MatchPawnStats, Template, Mine, Kills, Deaths)
};

struct MatchHistoryEntry {
  std::string GameId;
  std::string UserId;  // whose history it is
  std::string SortKey;
  std::string OpponentId;
  std::string OpponentName;
  std::string WinnerId;
  std::string ForfeiterId;  // mostly empty
  core::DateText StartedAt = core::noDate;
  core::DateText EndedAt = core::noDate;
  int TurnCount = 0;
  std::vector<std::string> MyPawns;
  std::vector<std::string> OpponentPawns;
  int MyKills = 0;
  int OpponentKills = 0;
  std::string MatchType;
  std::string Mode;
  int EloChange = 0;
  int EloAfter = 0;
  std::string TournamentId;
  bool VsBot = false;
  std::vector<MatchPawnStats> PawnStats;
  std::vector<float> Momentum;
  std::vector<MatchMomentEntry> Moments;

  // No winner means a draw, so an entry whose winner didn't come counts as one too.
  bool IsDraw() const { return WinnerId.empty(); }
  // The draw is ruled out first because two empty ids are equal: without that, an entry with
  // neither `WinnerId` nor `UserId` would count as won.
  bool Won() const { return !IsDraw() && WinnerId == UserId; }
  // Tells that somebody gave up, not who; `ForfeiterId` against `UserId` tells that.
  bool IsForfeit() const { return !ForfeiterId.empty(); }
  // The case counts: "Ranked" here, while the `filter` of a page says "ranked".
  bool IsRanked() const { return MatchType == "Ranked"; }
  FIELDS(MatchHistoryEntry, GameId, UserId, SortKey, OpponentId, OpponentName, WinnerId, ForfeiterId, StartedAt,
         EndedAt, TurnCount, MyPawns, OpponentPawns, MyKills, OpponentKills, MatchType, Mode, EloChange, EloAfter,
         TournamentId, VsBot, PawnStats, Momentum, Moments)
};

struct MatchHistoryPage {
  static constexpr std::string_view type = "matchHistory";
  std::string userId;
  std::string filter;  // as asked: "ranked", "all", "tournament" or "casual"
  std::vector<MatchHistoryEntry> matches;
  std::map<std::string, std::string> opponentAvatars;  // by user id, like the next two
  std::map<std::string, std::string> opponentBorders;
  std::map<std::string, std::string> opponentNameStyles;
  std::string lastKey;  // asks for the next page; empty on the last one
  FIELDS(MatchHistoryPage, userId, filter, matches, opponentAvatars, opponentBorders, opponentNameStyles, lastKey)
};

}  // namespace net
