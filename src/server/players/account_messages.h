#pragma once
// What players are told of their own accounts.

#include <vector>

#include "net/wire/economy_records.h"
#include "net/wire/prizes.h"
#include "server/data.h"
#include "server/desk_parts.h"
#include "server/players/user.h"

namespace server {

// As `net::InventoryResult` reads it: the common items are kept by the same keys.
struct Inventory : CommonItems {
  static constexpr std::string_view type = "inventoryResult";
  std::vector<std::string> unlockedPawns, unlockedItems, allowedHiddenChampions;
  FIELDS_AFTER(CommonItems, Inventory, unlockedPawns, unlockedItems, allowedHiddenChampions)
};

Inventory InventoryOf(const User& user, const CommonItems& common);
net::XpGained XpMessage(const User& user, int xp, const std::string& source, const Economy& economy);
net::LevelUp LevelUpMessage(const User& user, const std::vector<net::LevelRewardInfo>& levels);

// Saves the player, and tells him of new items, experience and levels; not of balances and chests.
User PayPrizes(const DeskParts& parts, const UserId& userId, const std::string& source, const net::Prizes& prizes);

}  // namespace server
