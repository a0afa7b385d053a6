#pragma once
// What a place in a tournament or a season brings.

#include "server/players/user.h"

namespace server {

class Connections;
class Users;
struct Data;

struct PlacePrizes {
  int gold = 0, diamonds = 0, xp = 0;
  std::vector<std::string> chests, items;
};

struct PrizeCounter {
  Users& users;
  Connections& connections;
  const Data& data;
};

// Saves the player, and tells him of new items, experience and levels; not of balances and chests.
User PayPrizes(const PrizeCounter& counter, const UserId& userId, const std::string& source, const PlacePrizes& prizes);

}  // namespace server
