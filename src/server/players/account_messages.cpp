/*
 * Builds the messages about a player's belongings, experience and levels, and pays prizes with
 * them. PayPrizes changes one loaded User, saves it and only then sends, so the messages show the
 * saved state.
 */
#include "server/players/account_messages.h"

#include "base/json.h"
#include "server/connections/connections.h"
#include "server/players/growth.h"
#include "server/players/users.h"
#include "server/shop/goods.h"

namespace server {

Inventory InventoryOf(const User& user, const CommonItems& common) {
  // Filled by position; allowedHiddenChampions gets no value and stays empty.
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
  // Needs at least one level, since front() on an empty vector is undefined. Rising from 4 through
  // 5 and 6 gives oldLevel 4 and newLevel 6.
  return {.gold = user.gold,
          .diamonds = user.diamonds,
          .oldLevel = levels.front().level - 1,
          .newLevel = user.level,
          .rewards = levels};
}

User PayPrizes(const DeskParts& parts, const UserId& userId, const std::string& source, const net::Prizes& prizes) {
  const Economy& economy = parts.data.economy;
  User user = parts.users.Get(userId);
  user.gold += prizes.gold;
  user.diamonds += prizes.diamonds;
  std::vector<net::LevelRewardInfo> levels = GainXp(user, prizes.xp, economy);
  for (const std::string& chestId : prizes.chests) GiveChest(user, chestId, source);
  for (const std::string& itemId : prizes.items) Unlock(user, {}, itemId);
  parts.users.Save(user);

  Connections& connections = parts.connections;
  if (!prizes.items.empty()) connections.Send(userId, InventoryOf(user, parts.data.shop.commonItems));
  // The user's xp is what remains after GainXp paid for levels, while prizes.xp is the whole gain.
  if (prizes.xp > 0) connections.Send(userId, XpMessage(user, prizes.xp, source, economy));
  if (!levels.empty()) connections.Send(userId, LevelUpMessage(user, levels));
  return user;
}

}  // namespace server
