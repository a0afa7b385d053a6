/*
 * Keeps the server's record of one campaign and turns its tiers into reward words and pictures.
 * Request subscribes to the answers and then asks; a record for the current campaign is stored and
 * announced by received and changed. Claims go through _claims, which settles the answer against
 * the stored record before changed is raised. The functions below the class read a tier or the
 * local medals and don't touch the record.
 */
#include "features/puzzles/campaign/campaign_record.h"

#include <numeric>

#include "base/text.h"
#include "features/puzzles/campaign/kill_the_king_screen_so.h"
#include "net/network_manager.h"
#include "net/puzzles/puzzle_channel.h"
#include "ui/connection/server_questions.h"
#include "ui/identity/cosmetic_icon_resolver.h"
#include "ui/loc/loc.h"

namespace features {
namespace {

using net::NetworkManager, ui::CosmeticIconResolver, ui::Loc;

std::string ChestIdOf(const CampaignTier& tier) { return tier.chests.empty() ? "" : tier.chests.front(); }

// Tries the first item, then diamonds, then gold. A tier with 50 diamonds whose item has no icon
// gets the diamond picture, and one with none of the three gets null.
Ref<Sprite> IconWithoutChest(const CampaignTier& tier, const KillTheKingScreenSO& screen) {
  if (!tier.items.empty())
    if (Ref<Sprite> icon = CosmeticIconResolver::Resolve(tier.items.front()).Icon) return icon;
  if (tier.diamonds > 0 && screen.diamondIcon) return screen.diamondIcon;
  return tier.gold > 0 ? screen.goldIcon : nullptr;
}

}  // namespace

void CampaignRecord::Request(Component& owner, const std::string& campaignId) {
  NetworkManager& network = NetworkManager::Instance();
  if (campaignId.empty()) return;
  // The exchange gives back the former id. Another campaign drops the old record at once, while
  // asking again for the same one keeps it in view until the answer comes.
  if (std::exchange(_campaignId, campaignId) != campaignId) _campaign.reset();
  // Compared with the id current on arrival, so a late answer about a campaign since left is
  // ignored. Both handlers hold this record for as long as the owner lives, so it must live at
  // least as long as the owner.
  auto onRecord = [this](const net::PuzzleCampaignInfo& campaign) {
    if (base::EqualAnyCase(campaign.campaignId, _campaignId)) OnCampaignReceived(campaign);
  };
  auto onClaim = [this](const net::PuzzleMilestoneClaimed& claim) {
    if (base::EqualAnyCase(claim.campaignId, _campaignId)) OnMilestoneClaimed(claim);
  };
  owner.WhileAlive(network.puzzles.OnPuzzleCampaign, onRecord, "campaign");
  owner.WhileAlive(network.puzzles.OnPuzzleMilestoneClaimed, onClaim, "milestone");
  // Asked after both subscriptions are in place, so the answer finds a listener. The id is
  // captured by value to outlast this call.
  ui::AskServer(owner, [&network, campaignId] { network.puzzles.GetPuzzleCampaign(campaignId); });
}

std::span<const CampaignTier> CampaignRecord::Tiers() const {
  if (!_campaign || !_campaign->found) return {};
  // A view into the stored record: it must not be kept past the next answer or a switch to another
  // campaign.
  return _campaign->milestones;
}

bool CampaignRecord::IsMilestonePending(int stars) const {
  // False without a record too, so a false here and from IsMilestoneClaimed doesn't prove that a
  // tier is out of reach.
  return _campaign && std::ranges::count(_campaign->pendingMilestones, stars);
}

bool CampaignRecord::IsMilestoneClaimed(int stars) const {
  return _campaign && std::ranges::count(_campaign->claimedMilestones, stars);
}

std::optional<int> CampaignRecord::FirstPendingMilestone() const {
  if (!_campaign || _campaign->pendingMilestones.empty()) return std::nullopt;
  // First in the record's own order; nothing here sorts by stars.
  return _campaign->pendingMilestones.front();
}

void CampaignRecord::OnCampaignReceived(const net::PuzzleCampaignInfo& campaign) {
  _campaign = campaign;
  // The new record replaces what a claim was working on, so that claim is dropped before listeners
  // are told.
  _claims.Forget();
  received.Raise();
  changed.Raise();
}

void CampaignRecord::ClaimMilestone(int stars) {
  if (_campaign) _claims.Claim(*_campaign, stars);
}

void CampaignRecord::OnMilestoneClaimed(const net::PuzzleMilestoneClaimed& claim) {
  if (_campaign) _claims.Settle(*_campaign, claim);
  // Raised whether or not there was a record to settle.
  changed.Raise();
}

const ui::ChestArt* ChestArtOf(const CampaignTier& tier) {
  Ref<ui::RewardScreenSO> rewards = ui::RewardScreenSO::Load();
  return rewards ? rewards->ArtFor(ChestIdOf(tier)) : nullptr;
}

std::string ChestLabel(const CampaignTier& tier) {
  const ui::ChestArt* art = ChestArtOf(tier);
  // The art's own name or the general word is the fallback here; a translation found for the
  // chest's id replaces it below. Three chests named Coffre become "Coffre x3", and a single one
  // carries no number.
  std::string name = art && !art->displayName.empty() ? art->displayName : Loc::TOr("ktk.reward_chest", "Coffre");
  if (std::string id = ChestIdOf(tier); !id.empty()) name = Loc::TOr("chest.name." + id, name);
  return tier.chestCount > 1 ? base::Format("{0} x{1}", name, tier.chestCount) : name;
}

static std::vector<std::string> RewardParts(const CampaignTier& tier) {
  std::vector<std::string> parts;
  for (const std::string& item : tier.items)
    if (!item.empty()) parts.push_back(CosmeticIconResolver::Resolve(item).Name);
  // Drops equal neighbours and no others: A, A, B becomes A, B, while A, B, A stays as it is.
  parts.erase(std::unique(parts.begin(), parts.end()), parts.end());  // the pieces of a set share their name
  if (tier.diamonds > 0) parts.push_back(Loc::TOr("ktk.reward_diamonds", "{0} diamants", tier.diamonds));
  if (tier.gold > 0) parts.push_back(Loc::TOr("ktk.reward_gold", "{0} or", tier.gold));
  if (tier.xp > 0) parts.push_back(Loc::TOr("ktk.reward_xp", "{0} XP", tier.xp));
  if (tier.chestCount > 0) parts.push_back(ChestLabel(tier));
  return parts;
}

TierReward MilestoneReward(const CampaignTier& tier) {
  TierReward reward{RewardParts(tier)};
  Ref<KillTheKingScreenSO> screen = KillTheKingScreenSO::Load();
  // Without the screen's asset the reward has its words but no pictures.
  if (!screen) return reward;
  const ui::ChestArt* art = tier.chestCount > 0 ? ChestArtOf(tier) : nullptr;
  // A chest's picture wins over items and currencies, and the screen's general chest stands in
  // when its art has no sprite.
  if (tier.chestCount < 1) reward.closed = IconWithoutChest(tier, *screen);
  else reward.closed = art && art->sprite ? art->sprite : screen->chestSprite;
  // Falls back to the closed picture, so a reward without a second one looks the same before and
  // after.
  reward.opened = art && art->Opened() ? art->Opened() : reward.closed;
  return reward;
}

CampaignStars CampaignStars::Of(const PuzzleListSO& list) {
  CampaignStars stars;
  for (const PuzzleSO* level : list.puzzles) stars.ofLevel.push_back(BestStarsOf(level));
  return stars;
}

int CampaignStars::FirstBlocking() const {
  // The first level without a star: 2 for stars of 3, 1, 0, 2, and -1 for 3, 1. An empty list
  // gives -1 as well, which makes NextToPlay -1 too.
  auto found = std::ranges::find(ofLevel, 0);
  return found == ofLevel.end() ? -1 : static_cast<int>(found - ofLevel.begin());
}

int CampaignStars::TotalStars() const { return std::accumulate(ofLevel.begin(), ofLevel.end(), 0); }

std::string MedalName(int stars) {
  switch (stars) {
    case 1: return ui::Loc::TOr("ktk.medal_bronze", "1 étoile");
    case 2: return ui::Loc::TOr("ktk.medal_silver", "2 étoiles");
    case 3: return ui::Loc::TOr("ktk.medal_gold", "3 étoiles");
    // No stars, or a number above 3, gives an empty name.
    default: return {};
  }
}

}  // namespace features
