/*
 * Helpers by which achievement views fill star rows, pick a medal and choose the goal and name an
 * entry shows. Lists grow from a hidden pattern: ClearBut removes the former copies, then the
 * caller adds new ones with ShowCopy.
 */
#include "features/achievements/achievement_parts.h"

#include "engine/ui/canvas.h"
#include "features/achievements/achievement_text.h"
#include "features/parts.h"

namespace features {

void ShowAchievementStars(Part row, Ref<Picture> pattern, int count, int group) {
  constexpr int mostStars = 5;
  if (!row || !pattern) return;
  ClearBut(row, pattern);
  // Five stars at most; a count of 0 or less leaves the row empty, as the old copies are gone by
  // now.
  for (int i = 0; i < std::min(count, mostStars); ++i)
    SetColor(ShowCopy(pattern, row), AchievementText::StarColor(group));
}

void ShowAchievementMedal(Ref<Picture> icon, const net::AchievementEntry& entry) {
  ShowSprite(icon, AchievementText::Icon(entry.Shown() ? entry.Shown()->api : "", !entry.IsUnlocked()));
}

void ClearBut(Part list, Part pattern) {
  SetActive(pattern, false);
  // Counts down, so that a child leaving the list can't shift those still to be visited. A missing
  // list counts as empty.
  for (std::size_t i = list ? list->ChildCount() : 0; i-- > 0;)
    if (list->Child(i) != pattern.Get()) engine::Destroy(list->Child(i));
}

Object& AddAchievementCanvas(Object& parent, std::string_view name, int order) {
  auto& canvas = parent.AddChild(name).Add<engine::Canvas>();
  canvas.order = order;
  canvas.scaling = engine::Scaling::Expand;
  canvas.takesPointer = false;
  canvas.Fit();
  return canvas.object();
}

// One level at 30 still has something to count and gives false.
bool IsOneShot(const net::AchievementEntry& entry) { return entry.levels.size() == 1 && entry.levels[0].threshold < 2; }

std::int64_t GoalOf(const net::AchievementEntry& entry) {
  // Without a next level the shown one's threshold stands in, and without either 0, for which Name
  // leaves out the number in brackets.
  return entry.Next() ? entry.Next()->threshold : entry.Shown() ? entry.Shown()->threshold : 0;
}

std::string GoalNameOf(const net::AchievementEntry& entry) {
  return AchievementText::Name(entry.id, GoalOf(entry), entry.hidden, !entry.HasTiers());
}

void AchievementMarkView::ShowMark(bool isReached, Color color, float hollowAlpha) {
  SetActive(dot, isReached);
  SetActive(hollow, !isReached);
  SetColor(dot, color);
  SetColor(hollow, color.WithAlpha(hollowAlpha));
}

}  // namespace features
