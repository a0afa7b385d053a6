/*
 * Takes a snapshot of an attempt from the puzzle flow and chooses the hint that goes with its
 * stars, by comparing them with the best result from before.
 */
#include "features/puzzles/play/puzzle_result.h"

#include "match/orchestration/puzzles/puzzle_flow.h"
#include "ui/loc/loc.h"

namespace features {

using ui::Loc, ui::LocFormat;

PuzzleResult PuzzleResult::Of(const match::PuzzleFlow& puzzles, bool success) {
  // A current puzzle must exist, and the result only refers to it, so it must not outlive that
  // puzzle.
  return {.puzzle = *puzzles.CurrentPuzzle(),
          .success = success,
          .stars = success ? MedalToStars(puzzles.LastPuzzleMedal) : 0,
          .bestBefore = MedalToStars(puzzles.PreviousBestMedal),
          .turns = puzzles.PuzzleTurnCount(),
          .index = puzzles.CurrentPuzzleIndex(),
          .isInList = puzzles.CurrentPuzzleList() != nullptr,
          .hasNext = puzzles.HasNextPuzzle()};
}

int PuzzleResult::TurnsToSave() const {
  // The limit is that of the next star up: with 1 star, 9 turns and silver at 7, 2 turns are to be
  // saved.
  int limit = stars == 0 ? puzzle.bronzeNbTurns : stars == 1 ? puzzle.silverNbTurns : puzzle.goldNbTurns;
  return std::max(turns - limit, 1);
}

std::string PuzzleResult::StarHint() const {
  if (!puzzle.HasMedals()) return {};
  // The order of these tests matters. A failure has no stars, so one that gets past this line has
  // no earlier record either.
  if (stars < bestBefore) return LocFormat::Plural(bestBefore, "hud.puzzle.stars_record_kept");
  if (!success) return LocFormat::Plural(puzzle.bronzeNbTurns, "hud.puzzle.stars_first");
  if (stars == 3 && bestBefore == 3) return Loc::T("hud.puzzle.stars_record_same_all");
  if (stars == 3) return bestBefore == 0 ? Loc::T("hud.puzzle.stars_all") : Loc::T("hud.puzzle.stars_record_new_all");
  if (stars == bestBefore) return LocFormat::Plural(TurnsToSave(), "hud.puzzle.stars_record_same_next");
  // From here on the stars beat the record yet are fewer than three, so there is a next one to
  // name.
  if (bestBefore == 0) return LocFormat::Plural(TurnsToSave(), "hud.puzzle.stars_next");
  return LocFormat::Plural(TurnsToSave(), "hud.puzzle.stars_record_new_next");
}

}  // namespace features
