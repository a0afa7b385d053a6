/*
 * Reads the best star count of each level in a list into one vector, from which the first level
 * without a star and the total are derived, and gives a star count its localized medal name.
 */
#include "features/puzzles/campaign/campaign_stars.h"

#include <numeric>

#include "ui/loc/loc.h"

namespace features {

CampaignStars CampaignStars::Of(const PuzzleListSO& list) {
  CampaignStars stars;
  // One entry goes in per level, so an index into ofLevel matches an index into list.puzzles.
  for (const PuzzleSO* level : list.puzzles) stars.ofLevel.push_back(BestStarsOf(level));
  return stars;
}

int CampaignStars::FirstBlocking() const {
  auto found = std::ranges::find(ofLevel, 0);
  return found == ofLevel.end() ? -1 : static_cast<int>(found - ofLevel.begin());
}

int CampaignStars::TotalStars() const {
  return std::accumulate(ofLevel.begin(), ofLevel.end(), 0);
}

std::string MedalName(int stars) {
  switch (stars) {
    case 1:
      return ui::Loc::TOr("ktk.medal_bronze", "1 étoile");
    case 2:
      return ui::Loc::TOr("ktk.medal_silver", "2 étoiles");
    case 3:
      return ui::Loc::TOr("ktk.medal_gold", "3 étoiles");
    default:
      return {};
  }
}

}  // namespace features
