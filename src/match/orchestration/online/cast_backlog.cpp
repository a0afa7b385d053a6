/*
 * Keeps the turns of one game at a time, sorted by number, until they are taken all at once.
 */
#include "match/orchestration/online/cast_backlog.h"

#include <map>

namespace match {
namespace {

base::Name game;
std::map<int, core::TurnResult> turns;

}  // namespace

void CastBacklog::Keep(base::Name gameId, int turn, core::TurnResult result) {
  // The exchange stores the new game and returns the old one; if they differ, the old turns go.
  if (std::exchange(game, gameId) != gameId) Clear();
  turns[turn] = std::move(result);
}

bool CastBacklog::Has(base::Name gameId) { return game == gameId && !turns.empty(); }

std::vector<core::TurnResult> CastBacklog::Take(base::Name gameId) {
  std::vector<core::TurnResult> results;
  if (!Has(gameId)) return results;
  for (auto& [turn, result] : std::exchange(turns, {})) results.push_back(std::move(result));
  return results;
}

void CastBacklog::Clear() { turns.clear(); }

}  // namespace match
