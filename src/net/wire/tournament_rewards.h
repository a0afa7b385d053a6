#pragma once

#include "net/wire/tournament_records.h"

namespace net {

// The first tier that pays a place; one without a last place pays all from its first on.
inline const TournamentRewardTierInfo* TierFor(const TournamentSummaryInfo& summary, int rank) {
  for (const TournamentRewardTierInfo& tier : summary.rewards)
    if (rank > 0 && tier.minRank <= rank && (tier.maxRank < 1 || tier.maxRank >= rank)) return &tier;
  return nullptr;
}

}  // namespace net
