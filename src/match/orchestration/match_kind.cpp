/*
 * Holds what sets the kinds of match apart, one row for each mode, and looks up the row of a mode.
 * Fields that a row doesn't name keep the defaults of MatchKind.
 */
#include "match/orchestration/match_kind.h"

#include <algorithm>
#include <cassert>

namespace match {

using enum GameMode;

constexpr MatchKind kinds[] = {
    {.mode = Solo, .goal = "duel", .isLostOnLeaving = true},
    {.mode = Online, .goal = "duel", .hasOpponents = true, .canBeGivenUp = true},
    {.mode = Puzzle, .hasClock = false, .hasCompanions = false, .hasCeremony = false},
    {.mode = TowerDefense, .hasClock = false, .isTowerDefence = true, .canBeGivenUp = true, .isLostOnLeaving = true},
    {.mode = TDMultiplayer, .goal = "towers", .hasOpponents = true, .isTowerDefence = true, .canBeGivenUp = true},
    {.mode = PuzzleEdit, .hasClock = false, .hasCompanions = false, .hasCeremony = false},
    {.mode = Trailer, .isEndless = true, .isLostOnLeaving = true},
    {.mode = Lesson, .hasClock = false, .hasCompanions = false, .hasCeremony = false},
};

const MatchKind& KindOf(GameMode mode) {
  // A new mode needs a row above, as the assert is the only check for a missing one.
  const MatchKind* kind = std::ranges::find(kinds, mode, &MatchKind::mode);
  assert(kind != std::end(kinds));
  return *kind;
}

}  // namespace match
