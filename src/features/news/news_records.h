/*
 * Plain records that the news list is read into, down from NewsListMessage to its items. An item
 * carries its texts by language, its looks and a destination, and in `extra` the data of a
 * tournament, a season or a pack where it has them. The optional parts are empty when absent, so
 * readers test them first. Only NewsTournamentInfo and NewsItemInfo add small questions on their
 * own fields; the wording and the choice of what to show are left to NewsTemplates.
 */
#pragma once
// The message "newsList". Moments are Unix milliseconds, or ISO 8601 where they are texts.

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "base/descriptor.h"

namespace features {

using NewsText = std::map<std::string, std::string>;  // by language code

struct NewsDestInfo {
  std::string kind = "none";  // "tournament", "champion", "shop", "page" or "url"
  std::string targetId;
  std::string extra;  // of a champion, the skin to show first
  FIELDS(NewsDestInfo, kind, targetId, extra)
};

struct NewsBalanceLineInfo {
  std::string pawnId;
  std::string kind = "mod";  // or "up", "nerf"
  NewsText spell, text;
  FIELDS(NewsBalanceLineInfo, pawnId, kind, spell, text)
};

struct NewsPlayerRef {
  std::string userId, pseudo, avatarId;
  int rank = 0, rankTo = 0, elo = 0, wins = 0, losses = 0;
  FIELDS(NewsPlayerRef, userId, pseudo, avatarId, rank, rankTo, elo, wins, losses)
};

// A band of ranks with both ends included, and what it pays. Minimum 9 with maximum 0 covers rank
// 9 and every rank after it. A chest id may stand in the list more than once: two equal ids mean
// two chests, which AddChests merges into one line.
struct NewsRewardTier {
  int minRank = 1, maxRank = 1;  // 0: and all below
  int gold = 0, diamonds = 0, xp = 0;
  std::vector<std::string> chests, items;
  FIELDS(NewsRewardTier, minRank, maxRank, gold, diamonds, xp, chests, items)
};

struct NewsGameRef {
  std::string gameId, winnerId;
  int turns = 0;
  bool forfeit = false;
  FIELDS(NewsGameRef, gameId, winnerId, turns, forfeit)
};

// Either player can be absent. FinalLine finds the loser by comparing winnerId with the userId of
// p1, and prints the higher score first whichever side it belongs to.
struct NewsFinalInfo {
  std::optional<NewsPlayerRef> p1, p2;
  int score1 = 0, score2 = 0, bo = 0;
  std::string winnerId;
  std::vector<NewsGameRef> games;
  FIELDS(NewsFinalInfo, p1, p2, score1, score2, bo, winnerId, games)
};

struct NewsTournamentInfo {
  std::string tournamentId, name;
  NewsText nameI18n;
  std::string status, format;
  bool loserBracket = false;
  // Zero stands for no moment: with registrationOpensAt at 0, OpensLater finds the opening already
  // past.
  std::int64_t startAt = 0, registrationOpensAt = 0;
  int maxPlayers = 0, playerCount = 0;
  bool registered = false;
  int swissRounds = 0, matchBo = 1, finalBo = 1;
  std::vector<NewsRewardTier> rewards;
  // Winner looks for rank 1 in the podium and only then takes the front of the standings, so those
  // have to come best first.
  std::vector<NewsPlayerRef> podium, standings;
  std::optional<NewsFinalInfo> final;
  FIELDS(NewsTournamentInfo, tournamentId, name, nameI18n, status, format, loserBracket, startAt, registrationOpensAt,
         maxPlayers, playerCount, registered, swissRounds, matchBo, finalBo, rewards, podium, standings, final)

  bool IsSwiss() const { return format == "swiss"; }
  bool IsFinished() const { return status == "finished"; }
  // Tells the status alone; whether registration is open yet also depends on the clock, see
  // NewsTemplates::OpensLater.
  bool IsAhead() const { return status == "registration"; }
  // The first band that fits wins, so the order of rewards decides where bands overlap. With bands
  // 1 to 1, 2 to 4 and 5 to 0, rank 3 gets the second and rank 50 the third. The pointer leads
  // into rewards and lasts only while that list is left unchanged; it is null when no band fits.
  const NewsRewardTier* TierFor(int rank) const {
    for (const NewsRewardTier& tier : rewards)
      if (tier.minRank <= rank && (tier.maxRank == 0 || tier.maxRank >= rank)) return &tier;
    return nullptr;
  }
};

struct NewsSeasonInfo {
  std::string seasonId, name, startsAt, endsAt;
  std::vector<NewsRewardTier> tiers;
  std::vector<NewsPlayerRef> podium;
  FIELDS(NewsSeasonInfo, seasonId, name, startsAt, endsAt, tiers, podium)
};

struct NewsSeasonBlock {
  std::optional<NewsSeasonInfo> ended, next;
  FIELDS(NewsSeasonBlock, ended, next)
};

struct NewsPackContent {
  std::string type, itemId, pawnId, displayName;
  int amount = 0;
  FIELDS(NewsPackContent, type, itemId, pawnId, displayName, amount)
};

struct NewsPackInfo {
  std::string packId, displayName, chestId, endsAt;
  bool onSale = false, owned = false;
  std::vector<NewsPackContent> contents;
  FIELDS(NewsPackInfo, packId, displayName, chestId, endsAt, onSale, owned, contents)
};

// ChipText and Meta unpack this record by position, so adding, removing or moving a member means
// changing their bindings too.
struct NewsExtraInfo {
  std::optional<NewsTournamentInfo> tournament;
  std::optional<NewsSeasonBlock> season;
  std::optional<NewsPackInfo> pack;
  FIELDS(NewsExtraInfo, tournament, season, pack)
};

struct NewsItemInfo {
  std::string id;
  std::string type = "other";  // counts where there is no template
  bool pinned = false;
  std::string endsAt;
  std::string colorA = "#27479c", colorB = "#0b1a4d";
  std::string icon = "star";
  std::string imageUrl, iconUrl, accent;
  int gradientAngle = 45;
  std::string bgImageUrl;
  int bgOverlay = 30;  // percent
  bool cardBackground = false;
  NewsText title, subtitle, cta, body;
  NewsDestInfo dest;
  // Written with a capital because the lower-case word is reserved in C++.
  std::string Template;  // the key "template": keys are read in any letter case
  std::string tournamentId, seasonId, packId, championId, version, pictogram;
  NewsText highlightLabel, highlightValue;
  std::vector<NewsBalanceLineInfo> balance;
  NewsExtraInfo extra;
  FIELDS(NewsItemInfo, id, type, pinned, endsAt, colorA, colorB, icon, imageUrl, iconUrl, accent, gradientAngle,
         bgImageUrl, bgOverlay, cardBackground, title, subtitle, cta, body, dest, Template, tournamentId, seasonId,
         packId, championId, version, pictogram, highlightLabel, highlightValue, balance, extra)

  bool HasTemplate() const { return !Template.empty(); }
};

struct NewsListMessage {
  std::vector<NewsItemInfo> newsItems;
  std::int64_t serverNowUtc = 0;
  FIELDS(NewsListMessage, newsItems, serverNowUtc)
};

}  // namespace features
