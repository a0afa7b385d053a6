#pragma once
// What the server says of one campaign: its tiers, and which of them wait to be claimed.

#include <set>

#include "features/common.h"
#include "net/wire/puzzle_records.h"

namespace features {

using CampaignTier = net::PuzzleCampaignMilestoneInfo;

class CampaignRecord {
 public:
  // The answers are heard for as long as the owner lives.
  void Request(Component& owner, const std::string& campaignId);
  void ClaimMilestone(int stars);  // one at a time

  const net::PuzzleCampaignInfo* Cached() const { return _campaign ? &*_campaign : nullptr; }
  std::span<const CampaignTier> Tiers() const;  // none of a campaign that the server doesn't know
  bool IsMilestonePending(int stars) const { return _pendingMilestones.contains(stars); }
  std::optional<int> FirstPendingMilestone() const;
  bool IsClaiming() const { return _isClaiming; }
  base::Event<> received, changed;  // a record came; that, or the answer to a claim

 private:
  void OnCampaignReceived(const net::PuzzleCampaignInfo& campaign);
  void OnMilestoneClaimed(const net::PuzzleMilestoneClaimed& claim);

  std::string _campaignId;
  std::optional<net::PuzzleCampaignInfo> _campaign;
  std::set<int> _pendingMilestones;
  bool _isClaiming = false;
};

}  // namespace features
