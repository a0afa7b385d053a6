/*
 * Opens a chest for a user in memory: each of its pools yields one card by weight, and the card is
 * credited before the next is drawn. XP is only added up in the Haul, for the caller to grant.
 */
#include "server/shop/loot.h"

#include "base/random.h"
#include "server/shop/goods.h"

namespace server {
namespace {

// With weights 1 and 3, the lot 0 gives the first prize and 1 to 3 the second.
const Prize& Draw(const std::vector<Prize>& pool, base::Random& random) {
  int total = 0;
  for (const Prize& prize : pool) total += prize.weight;
  int lot = random.Below(total);
  for (const Prize& prize : pool)
    if ((lot -= prize.weight) < 0) return prize;
  throw std::runtime_error("a pool of loot is empty");
}

// Relies on Unlock to refuse what is owned, and only then pays the amount in gold.
void GiveItem(User& user, net::ChestLootInfo& card) {
  Goods goods = LookUp(card.type, card.itemId);
  card.displayName = goods.name;
  card.pawnId = goods.pawnId;
  card.wasDuplicate = !Unlock(user, card.type, card.itemId);
  if (card.wasDuplicate) user.gold += card.amount;
  else card.amount = 1;
}

}  // namespace

Haul Plunder(User& user, const std::string& chestId, const LootTable& table, base::Random& random) {
  Haul haul;
  for (const std::string& pool : table.chests.at(chestId)) {
    const Prize& prize = Draw(table.pools.at(pool), random);
    // If least and most are equal, the amount is fixed.
    net::ChestLootInfo card{.type = prize.type, .amount = prize.least + random.Below(prize.most - prize.least + 1)};
    if (!prize.items.empty()) {
      card.itemId = random.Pick(prize.items);
      GiveItem(user, card);
    }
    if (card.type == "GOLD") user.gold += card.amount;
    if (card.type == "DIAMONDS") user.diamonds += card.amount;
    if (card.type == "XP") haul.xp += card.amount;
    haul.loot.push_back(std::move(card));
  }
  return haul;
}

}  // namespace server
