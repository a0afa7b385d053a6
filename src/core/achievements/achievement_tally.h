#pragma once
// What one match adds to a player's achievements. Whoever stores the totals applies it.

#include "core/achievements/achievement_catalog.h"

namespace core {

struct AchievementTally {
  static constexpr std::string_view GamePrefix = "g.";  // keys that count within this match only

  StatTotals Add;  // to be added to the totals
  StatTotals Max;  // totals rise at least to these; flags are 1

  void Inc(std::string_view stat, std::int64_t by) {
    if (by != 0) Entry(Add, stat) += by;
  }
  void Raise(std::string_view stat, std::int64_t value) {
    auto found = Max.find(stat);
    if (found == Max.end()) Max.emplace(stat, value);
    else found->second = std::max(found->second, value);
  }
  void Flag(std::string_view achievementId) { Raise("ev." + std::string(achievementId), 1); }
  std::int64_t Get(std::string_view stat) const {  // of what is to be added
    auto found = Add.find(stat);
    return found == Add.end() ? 0 : found->second;
  }
  bool IsEmpty() const { return Add.empty() && Max.empty(); }

 private:
  static std::int64_t& Entry(StatTotals& totals, std::string_view stat) {
    auto found = totals.find(stat);
    return found == totals.end() ? totals.emplace(stat, 0).first->second : found->second;
  }
};

}  // namespace core
