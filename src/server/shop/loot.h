#pragma once
// What comes out of chests.

#include "server/data.h"
#include "server/players/user.h"

namespace base {
class Random;
}

namespace server {

struct Haul {
  std::vector<net::ChestLootInfo> loot;
  int xp = 0;  // not yet gained: it may bring levels, which are told apart
};

// Draws the cards of a kind of chest that the table has, and gives them to the user. What is owned turns into gold.
Haul Plunder(User& user, const std::string& chestId, const LootTable& table, base::Random& random);

}  // namespace server
