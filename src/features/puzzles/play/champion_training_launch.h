#pragma once
// How a window hands a list of puzzles to the scene "Game".

#include "content/puzzles/puzzle_so.h"

namespace features {

class ChampionTrainingLaunch {
 public:
  static void Set(const content::PuzzleListSO* list, int index);
  // Whether there is something to play. It is taken in any case.
  static bool TryConsume(const content::PuzzleListSO*& list, int& index);

 private:
  static inline const content::PuzzleListSO* _list = nullptr;
  static inline int _index = 0;
};

// On the board at hand where puzzles are being played; from anywhere else the scene is loaded for it.
void PlayPuzzleList(const content::PuzzleListSO& list, int index);

}  // namespace features
