#pragma once
// Messages whose keys stand beside those that all messages share.

#include "net/wire/achievement_records.h"
#include "net/wire/economy_records.h"
#include "net/wire/profile_records.h"

namespace net {

struct ProfileExtras {  // "profileResult"
  std::optional<bool> isGuest;
  FIELDS(ProfileExtras, isGuest)
};

struct GuestUpgradeGold {  // "guestUpgradeResult"
  std::optional<int> gold;
  std::optional<int> starterGold;
  FIELDS(GuestUpgradeGold, gold, starterGold)
};

struct OnboardingGold {  // "onboardingMarked"
  std::optional<bool> isGuest;
  std::optional<int> starterGold;
  std::optional<int> starterGoldOffer;  // what a guest would get for an account
  std::optional<int> gold;
  FIELDS(OnboardingGold, isGuest, starterGold, starterGoldOffer, gold)
};

// How a reward that waits to be claimed is named.
inline std::string PendingKey(std::string_view levelId, int tier) {
  return std::string(levelId) + "#" + std::to_string(tier);
}

struct TDRewardConfig {  // "tdRewardConfig"
  std::vector<TDRewardInfo> tdRewards;
  std::vector<std::string> pendingTDRewards;  // "level#tier"
  FIELDS(TDRewardConfig, tdRewards, pendingTDRewards)
};

struct TDRewardClaim {  // "tdRewardClaimed"
  std::string levelId;
  int tier = 0;
  bool claimed = false;
  int goldEarned = 0;
  int xpEarned = 0;
  int chestCount = 0;
  FIELDS(TDRewardClaim, levelId, tier, claimed, goldEarned, xpEarned, chestCount)
};

struct PuzzleMilestoneClaim {  // "puzzleMilestoneClaimed"
  std::string campaignId;
  int stars = 0;
  bool claimed = false;
  int goldEarned = 0;
  int xpEarned = 0;
  int chestCount = 0;
  FIELDS(PuzzleMilestoneClaim, campaignId, stars, claimed, goldEarned, xpEarned, chestCount)
};

struct AchievementsAnswer {  // "achievements"
  std::string userId;
  bool found = false;
  std::optional<AchievementsView> data;
  FIELDS(AchievementsAnswer, userId, found, data)
};

struct AchievementUnlocks {  // "achievementsUnlocked"
  std::vector<AchievementUnlock> unlocks;
  FIELDS(AchievementUnlocks, unlocks)
};

struct AchievementDisplay {  // "achievementDisplay"; an "error" key beside them is a refusal, whatever it holds
  std::string titleApi;
  std::vector<std::string> showcase;
  FIELDS(AchievementDisplay, titleApi, showcase)
};

struct PlayerDisplaysAnswer {  // "playerDisplays"
  std::vector<PlayerDisplayInfo> players;
  FIELDS(PlayerDisplaysAnswer, players)
};

struct PlayerProfileAnswer {  // "playerProfile"
  std::string userId;
  bool found = false;
  std::optional<PlayerProfileInfo> profile;
  FIELDS(PlayerProfileAnswer, userId, found, profile)
};

struct SpectatorSeat {
  int seatIndex = -1;
  std::string userId;
  std::string pseudo;
  std::string ridozId;
  bool caster = false;
  FIELDS(SpectatorSeat, seatIndex, userId, pseudo, ridozId, caster)
};

struct SpectatorSeats {  // "spectatorSeats"
  std::vector<SpectatorSeat> seats;
  FIELDS(SpectatorSeats, seats)
};

}  // namespace net
