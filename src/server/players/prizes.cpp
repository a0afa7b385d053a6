/*
 * Pays the prizes of a place into a player's account, saves it once and then tells him of items,
 * experience and levels.
 */
#include "server/players/prizes.h"

#include "base/json.h"
#include "server/connections/connections.h"
#include "server/players/account_messages.h"
#include "server/players/growth.h"
#include "server/players/users.h"
#include "server/shop/goods.h"

namespace server {

User PayPrizes(const PrizeCounter& counter, const UserId& userId, const std::string& source,
               const PlacePrizes& prizes) {
  const Economy& economy = counter.data.economy;
  User user = counter.users.Get(userId);
  user.gold += prizes.gold;
  user.diamonds += prizes.diamonds;
  for (const std::string& chestId : prizes.chests) GiveChest(user, chestId, source);
  for (const std::string& itemId : prizes.items) Unlock(user, {}, itemId);
  // Runs after the prize items are unlocked, so the level gifts meet a user who already has them.
  std::vector<net::LevelRewardInfo> levels = GainXp(user, prizes.xp, economy);
  counter.users.Save(user);

  Connections& connections = counter.connections;
  if (!prizes.items.empty()) connections.Send(userId, InventoryOf(user, counter.data.shop.commonItems));
  if (prizes.xp > 0) connections.Send(userId, XpMessage(user, prizes.xp, source, economy));
  // LevelUpMessage reads the first level, so it must not be called with none.
  if (!levels.empty()) connections.Send(userId, LevelUpMessage(user, levels));
  return user;
}

}  // namespace server
