#pragma once
// Announces one reached level of each achievement, the greatest first.

#include <span>

#include "net/wire/achievement_records.h"

namespace features {

struct AchievementNotice {
  net::AchievementUnlock unlock;
  int extra = 0;  // further unlocks that it speaks for

  static double Importance(const net::AchievementUnlock& unlock);
  static std::vector<AchievementNotice> Rank(std::span<const net::AchievementUnlock> unlocks);  // of one message
};

}  // namespace features
