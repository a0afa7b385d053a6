#pragma once
// What places, seasons and campaigns bring.

#include <string>
#include <vector>

#include "base/descriptor.h"

namespace net {

struct Prizes {
  int gold = 0;
  int diamonds = 0;
  int xp = 0;
  std::vector<std::string> chests;
  std::vector<std::string> items;
  FIELDS(Prizes, gold, diamonds, xp, chests, items)
};

struct RankPrizes : Prizes {
  int minRank = 0;
  int maxRank = 0;  // 0: all from the first on
  FIELDS_AFTER(Prizes, RankPrizes, minRank, maxRank)
};

// The first that a place earns.
inline const RankPrizes* TierFor(const std::vector<RankPrizes>& tiers, int rank) {
  for (const RankPrizes& tier : tiers)
    if (rank > 0 && tier.minRank <= rank && (tier.maxRank < 1 || tier.maxRank >= rank)) return &tier;
  return nullptr;
}

}  // namespace net
