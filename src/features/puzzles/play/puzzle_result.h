#pragma once
// How an attempt at a puzzle went.

#include "features/puzzles/play/puzzle_lists.h"

namespace match {
class PuzzleFlow;
}

namespace features {

struct PuzzleResult {
  const PuzzleSO& puzzle;
  bool success = false;
  int stars = 0, bestBefore = 0;
  int turns = 0;
  int index = 0;  // in its list
  bool isInList = false, hasNext = false;

  static PuzzleResult Of(const match::PuzzleFlow& puzzles, bool success);
  int TurnsToSave() const;  // for one more star
  std::string StarHint() const;
};

}  // namespace features
