#pragma once
// How the tab picks, counts and orders achievements.

#include <functional>

#include "net/wire/achievement_records.h"

namespace features {

enum class AchievementFilter { All, InProgress, Done };

// Some of a player's achievements, which have to outlive this.
struct AchievementSelection {
  std::vector<const net::AchievementEntry*> entries;

  static AchievementSelection Of(const net::AchievementsView& view);
  AchievementSelection InCategory(std::string_view category) const;
  AchievementSelection OfChampion(std::string_view champion) const;
  AchievementSelection Passing(AchievementFilter filter) const;
  AchievementSelection SortClosest() const;  // open ones by their progress, then finished ones, then secrets

  int Count() const { return static_cast<int>(entries.size()); }
  int Unlocked() const;
  int Levels() const;
  int LevelsReached() const;
  float UnlockedShare() const;

  std::vector<std::string> Categories() const;
  std::vector<std::string> ChampionOrder(const std::vector<std::string>& playable) const;  // the others behind them
  std::string ClosestChampion(const std::vector<std::string>& champions) const;            // to a next level

 private:
  AchievementSelection Where(const std::function<bool(const net::AchievementEntry&)>& holds) const;
};

float TrackShare(const net::AchievementEntry& entry);  // every level has an equal part of the track

}  // namespace features
