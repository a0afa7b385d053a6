/*
 * Finds puzzles by id, merges pages of them without repeats, and remembers the selected one. The
 * selection is an id and not a pointer, so it survives a reloaded list; after a reload KeepWithin
 * moves it to a puzzle that is there.
 */
#pragma once
// Which puzzle of a list is selected, and whether it was clicked twice.

#include <algorithm>

#include "core/model/puzzle_data.h"
#include "engine/objects/clock.h"

namespace features {

using PuzzleList = std::vector<core::PuzzleData>;

inline const core::PuzzleData* FindPuzzleIn(const PuzzleList& puzzles, std::string_view puzzleId) {
  auto found = std::ranges::find(puzzles, puzzleId, &core::PuzzleData::PuzzleId);
  return puzzleId.empty() || found == puzzles.end() ? nullptr : &*found;
}

inline void AppendUnlisted(PuzzleList& puzzles, const PuzzleList& page) {
  for (const core::PuzzleData& puzzle : page)
    if (!FindPuzzleIn(puzzles, puzzle.PuzzleId)) puzzles.push_back(puzzle);
}

class PuzzleChoice {
 public:
  static constexpr double DoubleClickSec = 0.35;

  bool Is(const core::PuzzleData& puzzle) const { return puzzle.PuzzleId == _selectedId; }
  const core::PuzzleData* In(const PuzzleList& puzzles) const { return FindPuzzleIn(puzzles, _selectedId); }
  void Select(const core::PuzzleData& puzzle) { _selectedId = puzzle.PuzzleId; }
  void KeepWithin(const PuzzleList& puzzles) {
    // A selection that is gone moves to the first puzzle, or to none when the list is empty.
    if (!In(puzzles)) _selectedId = puzzles.empty() ? "" : puzzles.front().PuzzleId;
  }

  struct Click {
    bool isAnother, isDouble;
  };
  Click Take(const core::PuzzleData& puzzle) {
    double now = engine::Time().realTime;
    Click click{!Is(puzzle), puzzle.PuzzleId == _lastClickId && now - _lastClickAt <= DoubleClickSec};
    _selectedId = _lastClickId = puzzle.PuzzleId;
    // Forgetting the time after a double click makes a third one start anew: clicks at 5.0, 5.2
    // and 5.4 seconds give single, double, single.
    _lastClickAt = click.isDouble ? never : now;
    return click;
  }

 private:
  static constexpr double never = -10;
  std::string _selectedId, _lastClickId;
  double _lastClickAt = never;
};

}  // namespace features
