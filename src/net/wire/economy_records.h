#pragma once
// Chests, quests, levels, and the rewards of tower defence.

#include "base/descriptor.h"
#include "net/wire/absent.h"

namespace net {

struct PendingChestInfo {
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
  bool IsEmpty() const { return gold <= 0 && xp <= 0 && chestCount <= 0 && items.empty(); }
  FIELDS(TDRewardInfo, levelId, tier, gold, xp, chestCount, items)
};

}  // namespace net
