#pragma once

namespace features {

void RegisterPuzzlePlay();  // lists of puzzles, the sprint, the campaign

}  // namespace features
