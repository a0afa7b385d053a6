#pragma once
// What the server knows of a player. Keys that messages have, too, are spelled as there.

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "base/containers.h"
#include "net/wire/economy_records.h"

namespace server {

using UserId = std::string;  // also the player's id in a match: without an underscore

// How a player shows up for others.
struct Look {
  std::string username;
  std::string kingSkinId;
  std::string avatarId;
  std::string borderId;
  std::string nameStyleId;
  std::string plateId;
  std::string ridozId;
  std::string boatId;
  std::map<std::string, std::map<std::string, std::string>> voiceLoadout;  // lines by champion and slot
  FIELDS(Look, username, kingSkinId, avatarId, borderId, nameStyleId, plateId, ridozId, boatId, voiceLoadout)
};

// What the player is told of the own account.
struct Profile : Look {
  bool isGuest = false;
  int termsVersion = 0;  // 0: none accepted
  std::string ageBracket;
  bool hasSeenOnboarding = false;
  std::vector<std::string> selectedEmoteIds;
  std::string startEmoteId, deathEmoteId, duelEmoteId, killEmoteId;
  std::vector<std::string> selectedChampions, selectedChampionSkins;  // these two belong together by their places
  std::vector<std::string> selectedChampionSlotSkins;
  std::map<std::string, std::int64_t> chosenAt;  // see `net::ChosenAt`
  int level = 1;
  int xp = 0;  // within the level
  int eloRating = 100;
  int gold = 0;
  int diamonds = 0;
  std::map<std::string, int> completedTDLevels;
  FIELDS_AFTER(Look, Profile, isGuest, termsVersion, ageBracket, hasSeenOnboarding, selectedEmoteIds, startEmoteId,
               deathEmoteId, duelEmoteId, killEmoteId, selectedChampions, selectedChampionSkins,
               selectedChampionSlotSkins, chosenAt, level, xp, eloRating, gold, diamonds, completedTDLevels)

  bool Exists() const { return !username.empty(); }  // others have only signed in so far
  std::string SkinOf(std::string_view championId) const;  // empty: the default one
};

// What lists show of a player. It is kept beside the account, which takes much longer to read.
struct PlayerCard {
  std::string username, avatarId, borderId, nameStyleId;
  FIELDS(PlayerCard, username, avatarId, borderId, nameStyleId)

  bool Exists() const { return !username.empty(); }
};

using Medals = base::OrderedMap<int>;  // a player's best ones, by puzzle: thousands, of who plays much

struct Ban {
  std::string reason;
  std::string until;  // a date, or "permanent"
  FIELDS(Ban, reason, until)
};

struct QuestProgress {
  int progress = 0;
  bool isClaimed = false;
  FIELDS(QuestProgress, progress, isClaimed)
};

struct User : Profile {
  UserId id;
  std::string language = "fr";
  bool hasStarterGold = false;
  bool wasRenamed = false;  // by somebody else, and has not heard of it yet
  std::vector<std::string> unlockedPawns, unlockedItems;
  std::vector<net::PendingChestInfo> chests;  // still closed
  std::optional<net::ChestOpened> lastChest;  // told again to who has not heard what was in it
  std::vector<std::string> pendingTDRewards;  // won and not yet claimed
  int rankedWins = 0, rankedLosses = 0, rankedDraws = 0;
  std::map<std::string, QuestProgress> quests;  // by key
  std::optional<Ban> ban;
  bool isMuted = false;  // may neither chat, comment nor publish
  FIELDS_AFTER(Profile, User, id, language, hasStarterGold, wasRenamed, unlockedPawns, unlockedItems, chests, lastChest,
               pendingTDRewards, rankedWins, rankedLosses, rankedDraws, quests, ban, isMuted)
};

}  // namespace server
