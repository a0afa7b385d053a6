#pragma once
// What the server takes for a puzzle.

#include "core/model/puzzle_data.h"

namespace server {

bool IsId(const std::string& id);                      // of a puzzle, or a pawn
bool IsKeepableDraft(const core::PuzzleData& puzzle);  // it may be far from finished
bool IsKeepableSolution(const std::vector<core::PuzzleSolutionTurnData>& solution);
bool IsPlayablePuzzle(const core::PuzzleData& puzzle);

}  // namespace server
