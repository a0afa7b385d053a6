#pragma once
// Help for those who make puzzles. The files are written like those in assets/content/puzzles.

#include <string>

namespace arena {

int JudgePuzzles(const std::string& path, std::string_view puzzleId);  // all of the file without an id
int VaryPuzzle(const std::string& path, std::string_view puzzleId, int seconds, int seed);

}  // namespace arena
