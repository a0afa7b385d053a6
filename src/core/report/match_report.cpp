/*
 * Searches a report by id, for a pawn's totals or a player's opponent; a pointer to a pawn's line
 * goes stale once Champions grows.
 */
#include "core/report/match_report.h"

#include <algorithm>

namespace core {

const MatchChampionStats* MatchReport::FindChampion(base::Name pawnId) const {
  auto found = std::ranges::find(Champions, pawnId, &MatchChampionStats::PawnId);
  return found == Champions.end() ? nullptr : &*found;
}

std::optional<base::Name> MatchReport::OtherPlayer(base::Name playerId) const {
  for (base::Name other : PlayerIds)
    if (other != playerId) return other;
  return std::nullopt;
}

}  // namespace core
