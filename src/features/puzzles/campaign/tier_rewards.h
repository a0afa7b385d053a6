#pragma once
// What a tier of a campaign brings, in words and as a picture.

#include "engine/graphics/sprite.h"
#include "features/puzzles/campaign/campaign_record.h"
#include "ui/identity/reward_screen.h"

namespace features {

struct TierReward {
  std::string label;
  Ref<Sprite> closed, opened;  // only a chest has two
};

// A chest comes before an item, an item before a currency. Without an id a chest looks like any chest.
TierReward MilestoneReward(const CampaignTier& tier);
std::string RewardLabel(const CampaignTier& tier);
std::string ChestLabel(const CampaignTier& tier);
const ui::ChestArt* ChestArtOf(const CampaignTier& tier);

}  // namespace features
