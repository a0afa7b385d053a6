#pragma once
// Which of many unlocks get a card, and in which order.

#include <span>

#include "net/wire/achievement_records.h"

namespace features {

struct AchievementNotice {
  static constexpr std::size_t MaxDetailed = 10;

  net::AchievementUnlock unlock;
  int extra = 0;  // further unlocks that get no card

  static double Importance(const net::AchievementUnlock& unlock);
  static std::vector<AchievementNotice> Rank(std::span<const net::AchievementUnlock> unlocks);  // of one message
};

}  // namespace features
