#include "content/lint/checks.h"
#include "content/puzzles/puzzle_match.h"
#include "core/model/bounds.h"

namespace content {
namespace {

void CheckPuzzle(const DrawnPuzzle& puzzle, Faults& complain) {
  auto fault = [&](const std::string& problem, std::string_view field = {}) {
    complain(puzzle, "the puzzle " + puzzle.puzzleId.String() + " " + problem, field);
  };
  auto state = puzzle.ToGameState();
  if (auto problem = core::CheckBounds(*state)) return fault("cannot be played: " + *problem);
  if (puzzle.winConditions.empty()) fault("is won from the start", "winConditions");
  if (!puzzle.HasMedals()) fault("has no medals", "goldNbTurns");
  if (puzzle.goldNbTurns > puzzle.silverNbTurns || puzzle.silverNbTurns > puzzle.bronzeNbTurns)
    fault("gives better medals for more turns", "goldNbTurns");
  if (puzzle.description.empty()) fault("has no description", "description");
}

}  // namespace

void CheckPuzzles(const Catalogues& all, Faults& complain) {
  for (const auto& file : all.puzzleFiles)
    for (const DrawnPuzzle& puzzle : file.puzzles)
      if (puzzle.mapData) CheckPuzzle(puzzle, complain);
  for (const PuzzleListSO& list : all.puzzleLists.lists)
    if (list.puzzles.empty()) complain(list, "the list is empty", "puzzles");
}

}  // namespace content
