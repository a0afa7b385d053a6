/*
 * Picks, sorts and counts a player's achievements through pointers into one received view, so that
 * view has to stay alive, and its list unchanged, while a selection is in use. Narrowing returns a
 * new selection and leaves the source as it was, which lets steps be chained: category, champion,
 * filter, then sorting. Counts and headings are worked out anew at each call. TrackShare stands
 * apart and measures a single entry.
 */
#include "features/achievements/tab/achievement_order.h"

#include <algorithm>
#include <set>

#include "features/achievements/achievement_parts.h"
#include "features/achievements/achievement_text.h"

namespace features {
namespace {

using net::AchievementEntry;
using Selection = AchievementSelection;

// A value of 30 towards 40 gives 0.75, and a value past the threshold stops at 1. No next level,
// or a threshold below 1, gives 0 and so avoids dividing by zero.
double ProgressOf(const AchievementEntry& entry) {
  if (!entry.Next() || entry.Next()->threshold < 1) return 0;
  return std::min(1., static_cast<double>(entry.value) / static_cast<double>(entry.Next()->threshold));
}

}  // namespace

Selection Selection::Of(const net::AchievementsView& view) {
  Selection all;
  for (const AchievementEntry& entry : view.achievements) all.entries.push_back(&entry);
  return all;
}

Selection Selection::Where(const std::function<bool(const AchievementEntry&)>& holds) const {
  Selection some = *this;
  std::erase_if(some.entries, [&holds](const AchievementEntry* entry) { return !holds(*entry); });
  return some;
}

Selection Selection::InCategory(std::string_view category) const {
  return Where([category](const AchievementEntry& entry) { return entry.category == category; });
}

Selection Selection::OfChampion(std::string_view champion) const {
  return Where([champion](const AchievementEntry& entry) { return entry.champion == champion; });
}

// The filters overlap: an entry that is unlocked but not yet maxed passes both InProgress and
// Done.
Selection Selection::Passing(AchievementFilter filter) const {
  if (filter == AchievementFilter::InProgress) return Where(std::not_fn(&AchievementEntry::IsMaxed));
  return filter == AchievementFilter::Done ? Where(&AchievementEntry::IsUnlocked) : *this;
}

Selection Selection::SortClosest() const {
  Selection sorted = *this;
  // Rank is compared first, then progress, then id. Progress is negated so that 0.9 comes before
  // 0.2 in an ascending sort, and the id settles ties alike at each redraw.
  std::ranges::stable_sort(sorted.entries, {}, [](const AchievementEntry* entry) {
    return std::tuple(entry->hidden ? 2 : entry->IsMaxed() ? 1 : 0, -ProgressOf(*entry), std::string_view(entry->id));
  });
  return sorted;
}

// --- counts ---

int Selection::Unlocked() const { return Passing(AchievementFilter::Done).Count(); }

int Selection::Levels() const {
  int sum = 0;
  for (const AchievementEntry* entry : entries) sum += static_cast<int>(entry->levels.size());
  return sum;
}

int Selection::LevelsReached() const {
  int sum = 0;
  for (const AchievementEntry* entry : entries) sum += entry->level;
  return sum;
}

float Selection::UnlockedShare() const {
  // The divisor is at least 1, so an empty selection has a share of 0.
  return static_cast<float>(Unlocked()) / static_cast<float>(std::max(Count(), 1));
}

// --- headings ---

std::vector<std::string> Selection::Categories() const {
  std::vector<std::string> categories;
  // The order is that of the fixed list, and a category missing from it gets no heading.
  for (std::string_view category : AchievementText::Categories)
    if (InCategory(category).Count() > 0) categories.emplace_back(category);
  return categories;
}

// The set drops duplicates, and erase succeeds once per id, so no champion is listed twice. With
// entries for a, b and c and playable ids c, a, the result is c, a, b: the leftovers follow in the
// set's alphabetical order.
std::vector<std::string> Selection::ChampionOrder(const std::vector<std::string>& playable) const {
  std::set<std::string> left;
  for (const AchievementEntry* entry : entries)
    if (!entry->champion.empty()) left.insert(entry->champion);
  std::vector<std::string> order;
  for (const std::string& id : playable)
    if (left.erase(id)) order.push_back(id);
  order.insert(order.end(), left.begin(), left.end());
  return order;
}

// A champion counts by its best open entry; secrets and goals with a threshold of 1 are passed
// over. On a tie the first in the list wins, also when nobody has progress, and an empty list
// gives an empty id.
std::string Selection::ClosestChampion(const std::vector<std::string>& champions) const {
  auto closest = std::ranges::max_element(champions, {}, [this](const std::string& champion) {
    double best = 0;
    for (const AchievementEntry* entry : OfChampion(champion).entries)
      if (!entry->hidden && entry->Next() && entry->Next()->threshold > 1) best = std::max(best, ProgressOf(*entry));
    return best;
  });
  return closest == champions.end() ? "" : *closest;
}

float TrackShare(const AchievementEntry& entry) {
  int count = static_cast<int>(entry.levels.size()), reached = std::clamp(entry.level, 0, count);
  double share = reached;
  if (reached < count && !IsOneShot(entry)) {
    // With thresholds 10, 50 and 100, level 1 and value 30, the second part is (30 - 10) / 40 =
    // 0.5 full, so the track stands at 1.5 / 3 = 0.5. The span is at least 1 in case two
    // thresholds are equal.
    double before = reached > 0 ? static_cast<double>(entry.levels[reached - 1].threshold) : 0;
    double span = std::max(1., static_cast<double>(entry.levels[reached].threshold) - before);
    share += std::clamp((static_cast<double>(entry.value) - before) / span, 0., 1.);
  }
  return static_cast<float>(share / std::max(count, 1));
}

}  // namespace features
