/*
 * Computes level costs, level rewards and rating changes on a User in memory; saving is left to
 * the caller.
 */
#include "server/players/growth.h"

#include <cmath>

#include "server/shop/goods.h"

namespace server {

int XpForNextLevel(const Economy& economy, int level) {
  if (level >= economy.lastLevel) return 0;
  // With a first level of 100, 50 more each and a cap of 220, level 3 costs 200 and level 4 costs
  // 220 instead of 250.
  return std::min(economy.firstLevelXp + economy.moreXpEachLevel * (level - 1), economy.mostLevelXp);
}

std::vector<net::LevelRewardInfo> GainXp(User& user, int xp, const Economy& economy) {
  std::vector<net::LevelRewardInfo> reached;
  user.xp += xp;
  // One gain may cross several levels. At the last level the cost is 0, which ends the loop and
  // leaves the remaining xp with the user.
  for (int needed = XpForNextLevel(economy, user.level); needed > 0 && user.xp >= needed;
       needed = XpForNextLevel(economy, user.level)) {
    user.xp -= needed;
    net::LevelRewardInfo& reward = reached.emplace_back(net::LevelRewardInfo{.level = ++user.level});
    for (const LevelGift& gift : economy.levelGifts) {
      // A gift with `every` 5 comes at levels 5, 10 and so on; `every` must not be 0.
      if (user.level % gift.every) continue;
      reward.gold += gift.gold;
      reward.diamonds += gift.diamonds;
      for (const std::string& chestId : gift.chests) GiveChest(user, reward.chests.emplace_back(chestId), "level");
      for (const std::string& itemId : gift.items)
        if (Unlock(user, {}, itemId)) reward.items.push_back(itemId);
    }
    user.gold += reward.gold;
    user.diamonds += reward.diamonds;
  }
  return reached;
}

double ScoreOf(const UserId& userId, const UserId& winnerId) {
  return winnerId.empty() ? 0.5 : winnerId == userId ? 1 : 0;
}

void CountRanked(User& user, double score) {
  ++(score == 1 ? user.rankedWins : score == 0 ? user.rankedLosses : user.rankedDraws);
}

int RatingChange(int own, int others, double score) {
  constexpr double most = 32;
  // At 1000 against 1400 the expected score is 1/11, so a win brings 29 and a loss costs 3.
  double expected = 1 / (1 + std::pow(10, (others - own) / 400.0));
  int change = static_cast<int>(std::lround(most * (score - expected)));
  return std::max(change, 1 - own);  // nobody falls below 1
}

}  // namespace server
