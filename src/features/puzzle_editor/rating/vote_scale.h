#pragma once
// Votes are shown in halves from 0.5 to 5, where 0 is no choice, and travel as 1 to 100.

#include <string>

namespace features {

struct VoteScale {
  static float FromServerScale(int score);
  static int ToServerScale(float shown);
  static int DifficultyLevel(float shown);  // 0 to 4, or -1
  static std::string DifficultyLevelName(int level);
  static std::string InterestWord(float stars);
  static std::string FormatHalf(float shown);
};

}  // namespace features
