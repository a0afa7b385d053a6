#pragma once

#include "content/puzzles/puzzle_so.h"

namespace features {

// What wins a puzzle, in words: "Tuer le roi ennemi + Ne perdre aucun pion".
std::string ObjectiveParts(const content::PuzzleSO& puzzle, std::optional<int> orbsCollected = {});

}  // namespace features
