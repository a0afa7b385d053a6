#pragma once
// Many duels between two players, and what they tell of the players and of the champions.

#include <string>

namespace arena {

struct DuelSeries {
  int count = 200, first = 0;  // each has a number, and with it goes all that is left to chance
  std::string players[2] = {"skilled", "skilled"};
  std::string lineUps[2] = {"random", "random"};  // "starters", or champions with commas, filled up at random
};
int PlayDuels(const DuelSeries& series);  // one alone is reported in full

}  // namespace arena
