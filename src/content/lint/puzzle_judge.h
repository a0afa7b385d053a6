#pragma once
// What an author wants to know of a puzzle before anybody plays it: in how many ways it is solved, and how hard it is.

#include "content/lint/puzzle_solver.h"

namespace content {

struct PuzzleFindings {
  int turns = 0;  // the fewest that suffice against the best answers; 0: the gold medal needs a mistake of the opponent
  std::vector<PuzzleSolver::Ways> ways;  // on each turn of a solution
  std::vector<core::PlayerActions> solution;  // against the opponent as it plays
  std::vector<core::PlayerActions> answers;  // what it does
  int luckyPlans = 0;  // percent of all first plans that win against the opponent as it plays
  int difficulty = 0;  // to 100: how seldom one hits on a solution by chance
  bool isUnsure = false;  // not everything could be tried
};

struct JudgingEffort {
  std::int64_t turns = 20'000'000;  // resolved for each length of a solution
  std::size_t ways = 100;  // looked for on each turn
  int luck = 0;  // plans tried at random
};
PuzzleFindings JudgePuzzle(const PuzzleSO& puzzle, const JudgingEffort& most = {});

}  // namespace content
