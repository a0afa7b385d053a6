#include "features/puzzles/campaign/campaign_record.h"

#include "base/text.h"
#include "menu/shell/scene/game_scene.h"
#include "net/economy/economy_channel.h"
#include "net/network_manager.h"
#include "net/puzzles/puzzle_channel.h"

namespace features {

using net::NetworkManager;

void CampaignRecord::Request(Component& owner, const std::string& campaignId) {
  NetworkManager& network = NetworkManager::Instance();
  if (campaignId.empty()) return;
  if (std::exchange(_campaignId, campaignId) != campaignId) {
    _campaign.reset();
    _pendingMilestones.clear();
  }
  auto onRecord = [this](const net::PuzzleCampaignInfo& campaign) {
    if (base::EqualAnyCase(campaign.campaignId, _campaignId)) OnCampaignReceived(campaign);
  };
  auto onClaim = [this](const net::PuzzleMilestoneClaimed& claim) {
    if (base::EqualAnyCase(claim.campaignId, _campaignId)) OnMilestoneClaimed(claim);
  };
  owner.WhileAlive(network.puzzles.OnPuzzleCampaign, onRecord, "campaign");
  owner.WhileAlive(network.puzzles.OnPuzzleMilestoneClaimed, onClaim, "milestone");
  network.puzzles.GetPuzzleCampaign(campaignId);
}

std::span<const CampaignTier> CampaignRecord::Tiers() const {
  if (!_campaign || !_campaign->found) return {};
  return _campaign->milestones;
}

std::optional<int> CampaignRecord::FirstPendingMilestone() const {
  if (_campaign)
    for (int stars : _campaign->pendingMilestones)
      if (IsMilestonePending(stars)) return stars;
  return std::nullopt;
}

void CampaignRecord::OnCampaignReceived(const net::PuzzleCampaignInfo& campaign) {
  _campaign = campaign;
  _pendingMilestones = {campaign.pendingMilestones.begin(), campaign.pendingMilestones.end()};
  _isClaiming = false;
  received.Raise();
  changed.Raise();
}

void CampaignRecord::ClaimMilestone(int stars) {
  if (!menu::IsOnline() || _isClaiming || !IsMilestonePending(stars)) return;
  _isClaiming = true;
  NetworkManager::Instance().puzzles.ClaimPuzzleMilestone(_campaignId, stars);
}

void CampaignRecord::OnMilestoneClaimed(const net::PuzzleMilestoneClaimed& claim) {
  _pendingMilestones.erase(claim.stars);
  _isClaiming = false;
  if (claim.claimed && claim.chestCount > 0) NetworkManager::Instance().economy.GetChests();
  if (claim.claimed) NetworkManager::Instance().economy.GetCurrency();
  changed.Raise();
}

}  // namespace features
