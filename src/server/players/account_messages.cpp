#include "server/players/account_messages.h"

#include "server/players/growth.h"

namespace server {

Inventory InventoryOf(const User& user, const CommonItems& common) {
  return {common, user.unlockedPawns, user.unlockedItems};
}

net::XpGained XpMessage(const User& user, int xp, const std::string& source, const Economy& economy) {
  return {.xpEarned = xp,
          .xp = user.xp,
          .xpForNextLevel = XpForNextLevel(economy, user.level),
          .level = user.level,
          .source = source};
}

net::LevelUp LevelUpMessage(const User& user, const std::vector<net::LevelRewardInfo>& levels) {
  return {.gold = user.gold,
          .diamonds = user.diamonds,
          .oldLevel = levels.front().level - 1,
          .newLevel = user.level,
          .rewards = levels};
}

}  // namespace server
