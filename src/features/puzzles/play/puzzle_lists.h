#pragma once
// Templates name lists of puzzles by their ids.

#include "content/puzzles/puzzle_so.h"

namespace features {

using content::PuzzleListSO, content::PuzzleSO;

std::vector<const PuzzleListSO*> FindPuzzleLists(std::span<const base::Name> ids);  // those that exist
void StartSprintOf(std::span<const base::Name> listIds, base::Name themeId = {},
                   content::MapEnvironment environment = content::MapEnvironment::None);

// On the board at hand where puzzles are being played; from anywhere else the scene "Game" is loaded for it.
void PlayPuzzleList(const PuzzleListSO& list, int index);

// As this device knows them; nothing for a puzzle that is missing.
bool IsSolved(const PuzzleSO* puzzle);
int BestStarsOf(const PuzzleSO* puzzle);
int MedalToStars(content::PuzzleMedal medal);

}  // namespace features
