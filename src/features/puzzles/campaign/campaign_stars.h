#pragma once
// How far a player is in a list whose levels open one after the other, each with a star on the one before.

#include "features/puzzles/play/puzzle_lists.h"

namespace features {

struct CampaignStars {
  std::vector<int> ofLevel;

  static CampaignStars Of(const PuzzleListSO& list);  // by the medals on this device
  int Count() const { return static_cast<int>(ofLevel.size()); }
  bool IsUnlocked(int index) const { return index == 0 || (index > 0 && index < Count() && ofLevel[index - 1] > 0); }
  int FirstBlocking() const;  // -1 when every level has a star
  int NextToPlay() const { return FirstBlocking() < 0 ? Count() - 1 : FirstBlocking(); }
  int TotalStars() const;
  int MaxStars() const { return 3 * Count(); }
};

std::string MedalName(int stars);

}  // namespace features
