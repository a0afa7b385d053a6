#pragma once
// What players can be given: items by their type and id, and chests. Nothing here saves the user or tells anybody.

#include <string_view>

#include "server/data.h"
#include "server/players/user.h"

namespace base {
class Random;
}

namespace server {

constexpr std::string_view championType = "PAWN_UNLOCK";

struct Goods {
  std::string name;    // in French; the id of what the catalogues don't know
  std::string pawnId;  // the champion itself, or the one that wears the skin or says the line
  bool isKnown = false;
};
Goods LookUp(std::string_view type, const std::string& id);

bool Owns(const User& user, std::string_view type, std::string_view id);
bool Unlock(User& user, std::string_view type, const std::string& id);  // false: it was owned already

// The player hears of it with the next "chestList".
void GiveChest(User& user, const std::string& chestId, const std::string& source);

// What comes out of chests.
struct Haul {
  std::vector<net::ChestLootInfo> loot;
  int xp = 0;  // not yet gained: it may bring levels, which are told apart
};

// Draws the cards of a kind of chest that the table has, and gives them to the user. What is owned turns into gold.
Haul Plunder(User& user, const std::string& chestId, const LootTable& table, base::Random& random);

}  // namespace server
