/*
 * Works out how far the player has come in a course, starts a level, and keeps the rewards that
 * the server has announced. Progress is read from match::TDProgress each time a LevelProgress is
 * built, so such an object is a snapshot and does not follow later wins. Rewards arrive through
 * Replace and are found by a key of level and tier, and a claim runs from BeginClaim to EndClaim.
 */
#include "features/tower_defence/courses.h"

#include <algorithm>

#include "base/log.h"
#include "base/text.h"
#include "content/tower_defence/td_level_rules.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/progress/td_progress.h"
#include "match/orchestration/tower_defence/tower_defence_flow.h"
#include "menu/shell/scene/game_scene.h"
#include "net/wire/economy_records.h"

namespace features {

using net::TDRewardInfo;

// The highest tier won on the level. A value below 0 counts as no win, since tier 0 is the lowest.
static int BestWon(const TDLevelSO& level) { return match::TDProgress().GetTDLevelMaxDifficulty(level.levelId.Text()); }

std::string TierName(int tier) { return content::LocalizedDifficulty(static_cast<content::TDDifficulty>(tier)); }

std::string LevelName(const TDLevelSO& level) {
  return level.displayName.empty() ? level.levelId.String() : level.LocalizedName();
}

// An index outside the course throws in at(). The level is declared before _bestWon and so is set
// first, which the next initializer relies on. The level at index 3 opens with a win in any tier
// at index 2.
LevelProgress::LevelProgress(const TDCourseSO& course, int index)
    : level(course.levels.at(index)),
      _bestWon(BestWon(level)),
      _isUnlocked(index == 0 || BestWon(course.levels[index - 1]) >= 0) {}

// Tiers count from 0, so a best win of 1 means two cleared tiers, and -1 means none.
int LevelProgress::ClearedTiers() const { return std::clamp(_bestWon + 1, 0, Tiers()); }

int LevelProgress::HighestUnlockedTier() const {
  // The rule for opening tiers does not know how many this level has, hence the limit: with 2
  // tiers the result is at most 1.
  return std::min(static_cast<int>(content::HighestOpenDifficulty(_bestWon)), Tiers() - 1);
}

int FirstLevelToWin(const TDCourseSO& course) { return match::TDProgress().GetFirstUncompletedTDLevelIndex(course); }

void PlayLevel(const TDCourseSO& course, int levelIndex, int tier) {
  // The course is held by reference, so it must still exist when Begin runs this.
  auto start = [&course, levelIndex, difficulty = static_cast<content::TDDifficulty>(tier)] {
    match::TowerDefenseFlow& levels = match::GameManager::Instance().towerDefense();
    levels.StartTDLevel(course, levelIndex, difficulty);
    base::LogInfo(base::Format("[TD] Parcours '{0}' start level {1}/{2} ({3})", course.courseId,
                               levels.CurrentTDLevelIndex + 1, levels.TDLevelCount(), base::NameOf(difficulty)));
  };
  match::GameManager::Instance().Begin(match::GameMode::TowerDefense, start);
}

const TDRewardInfo& CourseRewards::Of(std::string_view levelId, int tier) const {
  // Shared by all misses, so callers can read the result without a check. A reference to a found
  // entry ends with the next Replace.
  static const TDRewardInfo nothing;
  auto found = _rewards.find(net::PendingKey(levelId, tier));
  return found == _rewards.end() ? nothing : found->second;
}

bool CourseRewards::IsPending(std::string_view levelId, int tier) const {
  return _pending.contains(net::PendingKey(levelId, tier));
}

bool CourseRewards::HasPending(std::string_view levelId) const {
  for (int tier = 0; tier < TierCount; ++tier)
    if (IsPending(levelId, tier)) return true;
  return false;
}

bool CourseRewards::IsClaiming(std::string_view levelId, int tier) const {
  return _claiming == net::PendingKey(levelId, tier);
}

void CourseRewards::Replace(const std::vector<TDRewardInfo>& rewards, const std::vector<std::string>& pending) {
  _rewards.clear();
  for (const TDRewardInfo& reward : rewards) _rewards[net::PendingKey(reward.levelId, reward.tier)] = reward;
  _pending = {pending.begin(), pending.end()};
  _claiming.clear();  // its answer may have been lost
  _isLoaded = true;
}

bool CourseRewards::BeginClaim(std::string_view levelId, int tier) {
  if (levelId.empty() || !IsPending(levelId, tier) || IsClaiming(levelId, tier)) return false;
  _claiming = net::PendingKey(levelId, tier);
  return true;
}

void CourseRewards::EndClaim(std::string_view levelId, int tier) {
  // A refused claim loses its pending mark too, until a Replace lists it again.
  _pending.erase(net::PendingKey(levelId, tier));
  _claiming.clear();
}

}  // namespace features
