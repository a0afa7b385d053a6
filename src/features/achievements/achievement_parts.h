#pragma once
// What toasts, tooltips, rows and pins draw alike.

#include "features/common.h"
#include "net/wire/achievement_records.h"
#include "ui/style/rgb.h"

namespace features {

// Stars below a medal, copies of a hidden one.
void ShowAchievementStars(Part row, Ref<Picture> pattern, int count, int group);
// That of the last level reached, or the locked one.
void ShowAchievementMedal(Ref<Picture> icon, const net::AchievementEntry& entry);
void ClearBut(Part list, Part pattern);
// Over all screens, and nothing for the pointer.
Object& AddAchievementCanvas(Object& parent, std::string_view name, int order);

constexpr Color Cream(int alpha) { return ui::Rgb(0xFFE6D2, alpha); }

bool IsOneShot(const net::AchievementEntry& entry);  // done or not, without a counter
std::int64_t GoalOf(const net::AchievementEntry& entry);
std::string GoalNameOf(const net::AchievementEntry& entry);

// One level on a track or in a list: a full mark once it is reached, a hollow one before.
struct AchievementMarkView : Component {
  Ref<Graphic> dot, hollow;
  Ref<Text> label;
  FIELDS(AchievementMarkView, dot, hollow, label)

  void ShowMark(bool isReached, Color color, float hollowAlpha);
};

}  // namespace features
