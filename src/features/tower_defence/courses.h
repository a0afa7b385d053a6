#pragma once
// The courses: which there are, what the player has chosen and opened, and what his wins bring.

#include <set>

#include "base/name.h"
#include "content/device/layouts.h"
#include "content/tower_defence/td_course_so.h"
#include "features/common.h"
#include "net/wire/economy_records.h"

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

// A course with one of its levels and tiers chosen.
struct CourseChoice {
  const TDCourseSO& course;
  int levelIndex, tier;

  int LevelCount() const { return static_cast<int>(course.levels.size()); }
  LevelProgress Level() const { return {course, levelIndex}; }
};

int FirstLevelToWin(const TDCourseSO& course);

void PlayLevel(const TDCourseSO& course, int levelIndex, int tier);

// What the server has said that first wins bring, and which of that waits to be claimed.
class CourseRewards {
 public:
  bool IsLoaded() const { return _isLoaded; }
  const net::TDRewardInfo& Of(std::string_view levelId, int tier) const;  // an empty one where none is known
  bool IsPending(std::string_view levelId, int tier) const;
  bool HasPending(std::string_view levelId) const;
  bool IsClaiming(std::string_view levelId, int tier) const;

  void Replace(const std::vector<net::TDRewardInfo>& rewards, const std::vector<std::string>& pending);
  bool BeginClaim(std::string_view levelId, int tier);  // false: there is nothing to ask for
  void EndClaim(std::string_view levelId, int tier);    // granted or not

 private:
  std::map<std::string, net::TDRewardInfo> _rewards;  // by pending key
  std::set<std::string> _pending;
  std::string _claiming;
  bool _isLoaded = false;
};

// Which courses are offered, and in which window: assets/TDCourseScreen.json.
struct TDCourseScreenSO : content::ScreenAsset<TDCourseScreenSO> {
  static constexpr std::string_view ResourcePath = "TDCourseScreen";
  std::vector<base::Name> courses;
  Ref<engine::Template> panelPrefab, mobilePanelPrefab;
  Ref<Sprite> kingPortrait;
  Ref<Sprite> xpIcon, chestIcon;  // without them, amounts say in words what they count
  FIELDS(TDCourseScreenSO, courses, panelPrefab, (mobilePanelPrefab, MayMiss), kingPortrait, xpIcon, chestIcon)
};

}  // namespace features
