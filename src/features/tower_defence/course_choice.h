#pragma once
// A course with one of its levels and tiers chosen, and what the player's wins have opened of it.

#include "content/tower_defence/td_course_so.h"

namespace features {

using content::TDCourseSO, content::TDLevelSO;

constexpr int TierCount = 4;

std::string TierName(int tier);
std::string LevelName(const TDLevelSO& level);

// How far the player has come on one level.
class LevelProgress {
 public:
  LevelProgress(const TDCourseSO& course, int index);

  const TDLevelSO& level;

  bool IsUnlocked() const { return _isUnlocked; }  // by a win on the level before it
  bool IsWon(int tier = 0) const { return _bestWon >= tier; }
  bool IsTierOpen(int tier) const { return tier >= 0 && tier <= HighestUnlockedTier(); }  // in a locked level too
  bool IsTierUnlocked(int tier) const { return _isUnlocked && IsTierOpen(tier); }
  int Tiers() const { return level.DifficultyCount(); }
  int ClearedTiers() const;
  int HighestUnlockedTier() const;

 private:
  int _bestWon;
  bool _isUnlocked;
};

struct CourseChoice {
  const TDCourseSO& course;
  int levelIndex, tier;

  int LevelCount() const { return static_cast<int>(course.levels.size()); }
  LevelProgress Level() const { return {course, levelIndex}; }
};

int FirstLevelToWin(const TDCourseSO& course);

void PlayLevel(const TDCourseSO& course, int levelIndex, int tier);

}  // namespace features
