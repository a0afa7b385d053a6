/*
 * Holds the economy messages as plain data: a record with a `type` is a message of its own, and
 * one without is a part or a shared base of others. FIELDS lists the members that take part in
 * reading and writing, which go by that description and not by the struct itself. So a member
 * added here but not to its FIELDS line stays at its default on reading and is missing on writing.
 * Nothing here checks amounts or ids. Parts that must not spoil the rest of a message are wrapped
 * in Lenient.
 */
#pragma once
// What players own, buy and earn: balances, the shop, chests, quests, levels, and the rewards of tower defence.

#include "base/shared.h"
#include "net/wire/absent.h"
#include "net/wire/lenient.h"

namespace core {
// Declarations are enough for this header, but ShopResult and QuestsResult keep vectors of two of
// these by value. Code that creates, copies or destroys such a result must see the full
// definitions first.
struct FreeRotationInfo;
struct QuestInfo;
struct ShopItemInfo;
}  // namespace core

namespace net {

struct PendingChestInfo {
  // ChestOpened bears a chestUid too, so an opened chest can be matched to its entry by this and
  // not by chestId, which tells nothing about which entry is meant if two share it.
  std::string chestUid;
  std::string chestId;
  std::string source;
  std::string grantedAt;
  FIELDS(PendingChestInfo, chestUid, chestId, source, grantedAt)
};

struct ChestLootInfo {
  std::string type;
  std::string itemId;
  std::string pawnId;
  std::string displayName;
  int amount = 0;
  bool wasDuplicate = false;
  FIELDS(ChestLootInfo, type, itemId, pawnId, displayName, amount, wasDuplicate)
};

struct CompletedQuestInfo {
  std::string questKey;
  std::string displayName;
  std::string rewardType;
  int rewardAmount = 0;
  FIELDS(CompletedQuestInfo, questKey, displayName, rewardType, rewardAmount)
};

struct LevelRewardInfo {
  int level = 0;
  int gold = 0;
  int diamonds = 0;
  std::vector<std::string> chests;
  std::vector<std::string> items;
  FIELDS(LevelRewardInfo, level, gold, diamonds, chests, items)
};

// What winning a level of solo tower defence in one of its difficulties brings.
struct TDRewardInfo {
  std::string levelId;
  int tier = 0;
  int gold = 0;
  int xp = 0;
  int chestCount = 0;
  std::vector<std::string> items;
  // Level and tier don't count, and an amount below zero counts as nothing. With gold 0, xp 0, no
  // chests and one item this is false; with gold -5 and nothing else it is true.
  bool IsEmpty() const { return gold <= 0 && xp <= 0 && chestCount <= 0 && items.empty(); }
  FIELDS(TDRewardInfo, levelId, tier, gold, xp, chestCount, items)
};

// --- balances and purchases ---------------------------------------------------------------------------

struct CurrencyResult {
  // Static, so it takes no room in the record and isn't in FIELDS. Letter::Write puts a message's
  // type under the key "type", ahead of the fields.
  static constexpr std::string_view type = "currencyResult";
  int gold = 0;
  int diamonds = 0;
  FIELDS(CurrencyResult, gold, diamonds)
};

struct PurchaseResult {
  static constexpr std::string_view type = "purchaseResult";
  bool success = false;
  Text error;
  int gold = 0;
  int diamonds = 0;
  std::string itemId;
  bool shouldRetry = false;
  FIELDS(PurchaseResult, success, error, gold, diamonds, itemId, shouldRetry)
};

struct ShopResult {
  static constexpr std::string_view type = "shopResult";
  Texts hiddenChampions;
  std::vector<core::ShopItemInfo> shopItems;
  base::Shared<core::FreeRotationInfo> freeRotation;
  FIELDS(ShopResult, hiddenChampions, shopItems, freeRotation)
};

// Absent lists: nothing has changed.
struct InventoryResult {
  static constexpr std::string_view type = "inventoryResult";
  // A plain vector has one state for both absent and empty, so here an empty list is also what an
  // absent one looks like.
  std::vector<std::string> unlockedPawns;
  std::vector<std::string> unlockedItems;
  std::vector<std::string> freeAvatars;
  std::vector<std::string> freeBorders;
  std::vector<std::string> secretBorders;  // until they are owned
  Texts freeNameStyles;
  std::vector<std::string> secretNameStyles;
  Texts freePlates;
  std::vector<std::string> secretPlates;
  Texts freeVoices;
  Texts secretVoices;
  std::string defaultAvatarId;
  std::string defaultBorderId;
  std::string defaultNameStyleId;
  std::string defaultPlateId;
  Texts hiddenChampions;
  std::vector<std::string> allowedHiddenChampions;
  FIELDS(InventoryResult, unlockedPawns, unlockedItems, freeAvatars, freeBorders, secretBorders, freeNameStyles,
         secretNameStyles, freePlates, secretPlates, freeVoices, secretVoices, defaultAvatarId, defaultBorderId,
         defaultNameStyleId, defaultPlateId, hiddenChampions, allowedHiddenChampions)
};

// --- quests and chests --------------------------------------------------------------------------------

struct QuestsResult {
  static constexpr std::string_view type = "questsResult";
  std::vector<core::QuestInfo> quests;
  FIELDS(QuestsResult, quests)
};

struct QuestClaimResult {
  static constexpr std::string_view type = "questClaimResult";
  bool success = false;
  int gold = 0;
  int diamonds = 0;
  std::string questKey;
  FIELDS(QuestClaimResult, success, gold, diamonds, questKey)
};

struct ChestList {
  static constexpr std::string_view type = "chestList";
  std::vector<PendingChestInfo> chests;
  FIELDS(ChestList, chests)
};

struct ChestOpened {
  static constexpr std::string_view type = "chestOpened";
  bool success = false;
  Text error;
  int gold = 0;
  int diamonds = 0;
  // Names the entry of ChestList that this answer is about.
  std::string chestUid;
  Text chestId;
  List<ChestLootInfo> loot;
  FIELDS(ChestOpened, success, error, gold, diamonds, chestUid, chestId, loot)
};

// --- rewards ------------------------------------------------------------------------------------------

struct XpGained {
  static constexpr std::string_view type = "xpGained";
  // Already part of xp, so adding the two counts it twice: with xpEarned 30 and xp 120 the bar
  // stands at 120, not 150.
  int xpEarned = 0;
  int xp = 0;  // within the level, with what was earned
  int xpForNextLevel = 0;
  int level = 0;
  std::string source;
  FIELDS(XpGained, xpEarned, xp, xpForNextLevel, level, source)
};

struct LevelUp {
  static constexpr std::string_view type = "levelUp";
  int gold = 0;
  int diamonds = 0;
  int oldLevel = 0;
  int newLevel = 0;
  // A list, because one message spans oldLevel to newLevel and these may lie more than one level
  // apart. Each entry bears its own level.
  std::vector<LevelRewardInfo> rewards;
  FIELDS(LevelUp, gold, diamonds, oldLevel, newLevel, rewards)
};

struct MatchRewards {
  static constexpr std::string_view type = "matchRewards";
  int goldEarned = 0;
  int eloDelta = 0;
  int newElo = 0;
  std::vector<CompletedQuestInfo> completedQuests;
  FIELDS(MatchRewards, goldEarned, eloDelta, newElo, completedQuests)
};

// How a reward that waits to be claimed is named.
inline std::string PendingKey(std::string_view levelId, int tier) {
  // Level "a" in tier 2 gives "a#2", the form in which pendingTDRewards lists it, so the two can
  // be compared as whole texts. The level id goes in as it is, without a check for a "#" of its
  // own. The view has to become a string first, as a view can't be joined with + to a literal.
  return std::string(levelId) + "#" + std::to_string(tier);
}

// TDRewards and TDRewardPending add no fields, so only their type tells whether the amounts were
// given or still wait. A field added here reaches both.
struct TDWinRewards {
  int goldEarned = 0;
  int xpEarned = 0;
  FIELDS(TDWinRewards, goldEarned, xpEarned)
};
struct TDRewards : TDWinRewards {
  static constexpr std::string_view type = "tdRewards";
};
struct TDRewardPending : TDWinRewards {
  static constexpr std::string_view type = "tdRewardPending";
};

// The course window needs an answer, whatever can be read of it.
struct TDRewardConfig {
  static constexpr std::string_view type = "tdRewardConfig";
  // If the third of five entries is broken, the first two stay and the last three are lost, while
  // the message itself still counts as read.
  Lenient<std::vector<TDRewardInfo>> tdRewards;
  Lenient<std::vector<std::string>> pendingTDRewards;  // "level#tier"
  FIELDS(TDRewardConfig, tdRewards, pendingTDRewards)
};

struct TDRewardClaimed {
  static constexpr std::string_view type = "tdRewardClaimed";
  // No other record here sets this. A claim that brought nothing consists of defaults, claimed =
  // false and zeros, and Letter::Write drops numbers and flags that equal those of an untouched
  // record when it is given one.
  static constexpr bool writesDefaults = true;
  std::string levelId;
  int tier = 0;
  bool claimed = false;
  int goldEarned = 0;
  int xpEarned = 0;
  int chestCount = 0;
  FIELDS(TDRewardClaimed, levelId, tier, claimed, goldEarned, xpEarned, chestCount)
};

}  // namespace net
