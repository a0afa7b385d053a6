/*
 * Turns a tier into a label and pictures. MilestoneReward joins both: RewardLabel lists whatever
 * the tier holds, while the picture shows a single thing, picked by rank. Chest names and chest
 * art both start from the first chest id, and missing art falls back step by step to general
 * pictures.
 */
#include "features/puzzles/campaign/tier_rewards.h"

#include "base/text.h"
#include "features/puzzles/campaign/kill_the_king_screen_so.h"
#include "ui/identity/cosmetic_icon_resolver.h"
#include "ui/loc/loc.h"

namespace features {
namespace {

using ui::CosmeticIconResolver, ui::Loc;

std::string ChestIdOf(const CampaignTier& tier) {
  return tier.chests.empty() ? "" : tier.chests.front();
}

// Only the first item is tried. If it has no icon, diamonds come next, then gold; a tier with
// nothing but XP gets null.
Ref<Sprite> IconWithoutChest(const CampaignTier& tier, const KillTheKingScreenSO& screen) {
  if (!tier.items.empty())
    if (Ref<Sprite> icon = CosmeticIconResolver::Resolve(tier.items.front()).Icon) return icon;
  if (tier.diamonds > 0 && screen.diamondIcon) return screen.diamondIcon;
  return tier.gold > 0 ? screen.goldIcon : nullptr;
}

}  // namespace

const ui::ChestArt* ChestArtOf(const CampaignTier& tier) {
  Ref<ui::RewardScreenSO> rewards = ui::RewardScreenSO::Load();
  return rewards ? rewards->ArtFor(ChestIdOf(tier)) : nullptr;
}

// The name from the art, or else the general word, is the fallback for the translation under the
// chest's id. Two chests then read like "Coffre x2".
std::string ChestLabel(const CampaignTier& tier) {
  const ui::ChestArt* art = ChestArtOf(tier);
  std::string name = art && !art->displayName.empty() ? art->displayName : Loc::TOr("ktk.reward_chest", "Coffre");
  if (std::string id = ChestIdOf(tier); !id.empty()) name = Loc::TOr("chest.name." + id, name);
  return tier.chestCount > 1 ? base::Format("{0} x{1}", name, tier.chestCount) : name;
}

std::string RewardLabel(const CampaignTier& tier) {
  std::vector<std::string> parts;
  for (const std::string& item : tier.items)
    if (!item.empty()) parts.push_back(CosmeticIconResolver::Resolve(item).Name);
  // unique drops only neighbours that are equal: A, A, B becomes A, B, but A, B, A stays. It runs
  // before the amounts are added, so it touches item names alone.
  parts.erase(std::unique(parts.begin(), parts.end()), parts.end());  // the pieces of a set share their name
  if (tier.diamonds > 0) parts.push_back(Loc::TOr("ktk.reward_diamonds", "{0} diamants", tier.diamonds));
  if (tier.gold > 0) parts.push_back(Loc::TOr("ktk.reward_gold", "{0} or", tier.gold));
  if (tier.xp > 0) parts.push_back(Loc::TOr("ktk.reward_xp", "{0} XP", tier.xp));
  if (tier.chestCount > 0) parts.push_back(ChestLabel(tier));
  return base::Join(parts, " · ");
}

TierReward MilestoneReward(const CampaignTier& tier) {
  TierReward reward{RewardLabel(tier)};
  Ref<KillTheKingScreenSO> screen = KillTheKingScreenSO::Load();
  // Without the screen asset the label still comes back, with both pictures unset.
  if (!screen) return reward;
  const ui::ChestArt* art = tier.chestCount > 0 ? ChestArtOf(tier) : nullptr;
  if (tier.chestCount < 1)
    reward.closed = IconWithoutChest(tier, *screen);
  else
    reward.closed = art && art->sprite ? art->sprite : screen->chestSprite;
  // Anything without opened art uses the closed picture for both, so callers needn't tell chests
  // apart.
  reward.opened = art && art->Opened() ? art->Opened() : reward.closed;
  return reward;
}

}  // namespace features
