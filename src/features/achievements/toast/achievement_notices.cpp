/*
 * Turns the unlocks of one message into notices, the most important first. Rank drops the lower
 * levels of the same achievement, then sorts the rest by a single number in which kind, tier,
 * place and threshold take separate decimal ranges.
 */
#include "features/achievements/toast/achievement_notices.h"

#include <algorithm>

#include "core/achievements/achievement_catalog.h"

namespace features {
namespace {

using net::AchievementUnlock;

// Unlisted tiers weigh 1, then "argent" 2 up to "enfer" 6.
int WeightOf(std::string_view tier) {
  constexpr std::string_view rising[] = {"argent", "or", "secret", "legende", "enfer"};
  auto found = std::ranges::find(rising, tier);
  return found == std::end(rising) ? 1 : 2 + static_cast<int>(found - rising);
}

std::vector<AchievementUnlock> HighestOfEach(std::span<const AchievementUnlock> unlocks) {
  std::vector<AchievementUnlock> kept;
  for (const AchievementUnlock& unlock : unlocks) {
    if (unlock.id.empty()) continue;
    auto earlier = std::ranges::find(kept, unlock.id, &AchievementUnlock::id);
    // A higher level takes over the place of the earlier one: levels 1, 3, 2 of one id leave 3
    // where 1 stood. Equal levels keep the first.
    if (earlier == kept.end()) kept.push_back(unlock);
    else if (unlock.level > earlier->level) *earlier = unlock;
  }
  return kept;
}

}  // namespace

// Secrets, then single feats, then series: by tier, place and threshold.
double AchievementNotice::Importance(const AchievementUnlock& unlock) {
  auto [def, index] = core::AchievementCatalog::TryFindLevel(unlock.api);
  // Unknown ones go last, since a known level gets at least 1e7 from its tier.
  if (!def) return 0;
  const core::AchievementLevel& level = def->Levels[index];
  double kind = def->Hidden ? 2 : def->Levels.size() == 1 ? 1 : 0;
  // For example, the third level of an open series, tier "or", threshold 50: 0 + 3e7 + 2e5 + 50 =
  // 30,200,050. The cap of 99,999 keeps a huge threshold from counting as a further place.
  return kind * 1e9 + WeightOf(level.Tier) * 1e7 + index * 1e5 +
         std::min(static_cast<double>(level.Threshold), 99'999.);
}

std::vector<AchievementNotice> AchievementNotice::Rank(std::span<const AchievementUnlock> unlocks) {
  std::vector<AchievementUnlock> kept = HighestOfEach(unlocks);
  // Stable, so that equals stay in the order of the message.
  std::ranges::stable_sort(kept, std::greater(), &Importance);
  std::vector<AchievementNotice> notices;
  for (const AchievementUnlock& unlock : kept) notices.push_back({unlock});
  return notices;
}

}  // namespace features
