#include "server/players/account_messages.h"

#include "server/players/growth.h"

namespace server {

net::ServerMessage CurrencyMessage(const User& user) {
  net::ServerMessage message{.type = "currencyResult"};
  message.gold = user.gold;
  message.diamonds = user.diamonds;
  return message;
}

net::ServerMessage InventoryMessage(const User& user) {
  net::ServerMessage message{.type = "inventoryResult"};
  message.unlockedPawns = user.unlockedPawns;
  message.unlockedItems = user.unlockedItems;
  message.allowedHiddenChampions.emplace();
  return message;
}

net::ServerMessage ChestListMessage(const User& user) {
  net::ServerMessage message{.type = "chestList"};
  message.chests = user.chests;
  return message;
}

net::ServerMessage XpMessage(const User& user, int xp, const std::string& source, const Economy& economy) {
  net::ServerMessage message{.type = "xpGained"};
  message.xpEarned = xp;
  message.source = source;
  message.level = user.level;
  message.xp = user.xp;
  message.xpForNextLevel = XpForNextLevel(economy, user.level);
  return message;
}

net::ServerMessage LevelUpMessage(const User& user, const std::vector<net::LevelRewardInfo>& levels) {
  net::ServerMessage message{.type = "levelUp"};
  message.oldLevel = levels.front().level - 1;
  message.newLevel = user.level;
  message.rewards = levels;
  message.gold = user.gold;
  message.diamonds = user.diamonds;
  return message;
}

}  // namespace server
