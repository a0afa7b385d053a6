/*
 * Sends one milestone claim at a time and brings the campaign into line with the answer, with
 * _isUnderWay held from Claim until Settle or Forget.
 */
#include "features/puzzles/campaign/milestone_claims.h"

#include <algorithm>

#include "net/economy/economy_channel.h"
#include "net/network_manager.h"
#include "net/puzzles/puzzle_channel.h"
#include "ui/connection/outage.h"

namespace features {

using net::NetworkManager;

void MilestoneClaims::Claim(const net::PuzzleCampaignInfo& campaign, int stars) {
  // The flag is set only after these checks, so a refused call doesn't block the next.
  if (_isUnderWay || !std::ranges::count(campaign.pendingMilestones, stars) || !ui::CheckOnline()) return;
  _isUnderWay = true;
  NetworkManager::Instance().puzzles.ClaimPuzzleMilestone(campaign.campaignId, stars);
}

void MilestoneClaims::Settle(net::PuzzleCampaignInfo& campaign, const net::PuzzleMilestoneClaimed& answer) {
  _isUnderWay = false;
  std::erase(campaign.pendingMilestones, answer.stars);
  if (!answer.claimed) return;
  // A repeated answer must not list the milestone twice.
  if (!std::ranges::count(campaign.claimedMilestones, answer.stars)) campaign.claimedMilestones.push_back(answer.stars);
  if (answer.chestCount > 0) NetworkManager::Instance().economy.GetChests();
  NetworkManager::Instance().economy.GetCurrency();
}

}  // namespace features
