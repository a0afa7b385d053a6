#pragma once

#include <algorithm>

namespace core {

struct XpRewards {
  static constexpr int MatchWinBonus = 5;

  // Two points for each of the first 5 turns, one for each of the next 10.
  static constexpr int ComputeMatchXp(int turnsPlayed, bool isWinner) {
    int turns = std::max(0, turnsPlayed);
    return 2 * std::min(turns, 5) + std::max(0, std::min(turns, 15) - 5) + (isWinner ? MatchWinBonus : 0);
  }
  static constexpr int ComputeSprintXp(int puzzlesSolved) { return std::max(0, puzzlesSolved) / 5; }
};

}  // namespace core
