#pragma once
// What is known of a campaign: the server's record of its tiers, what they bring, and how far the player is.

#include "engine/graphics/sprite.h"
#include "features/common.h"
#include "features/puzzles/campaign/milestone_claims.h"
#include "features/puzzles/play/puzzle_lists.h"
#include "net/wire/puzzle_records.h"
#include "ui/identity/reward_screen.h"

namespace features {

using CampaignTier = net::PuzzleCampaignMilestoneInfo;

class CampaignRecord {
 public:
  // The answers are heard for as long as the owner lives.
  void Request(Component& owner, const std::string& campaignId);
  void ClaimMilestone(int stars);  // one at a time

  const net::PuzzleCampaignInfo* Cached() const { return _campaign ? &*_campaign : nullptr; }
  std::span<const CampaignTier> Tiers() const;  // none of a campaign that the server doesn't know
  bool IsMilestonePending(int stars) const;
  bool IsMilestoneClaimed(int stars) const;
  std::optional<int> FirstPendingMilestone() const;
  bool IsClaiming() const { return _claims.IsUnderWay(); }
  base::Event<> received, changed;  // a record came; that, or the answer to a claim

 private:
  void OnCampaignReceived(const net::PuzzleCampaignInfo& campaign);
  void OnMilestoneClaimed(const net::PuzzleMilestoneClaimed& claim);

  std::string _campaignId;
  std::optional<net::PuzzleCampaignInfo> _campaign;
  MilestoneClaims _claims;
};

// What a tier of a campaign brings, in words and as a picture.
struct TierReward {
  std::vector<std::string> parts;
  Ref<Sprite> closed, opened;  // only a chest has two

  std::string First() const { return parts.empty() ? "" : parts.front(); }
  std::string Label() const { return base::Join(parts, " · "); }
};

// A chest comes before an item, an item before a currency. Without an id a chest looks like any chest.
TierReward MilestoneReward(const CampaignTier& tier);
std::string ChestLabel(const CampaignTier& tier);
const ui::ChestArt* ChestArtOf(const CampaignTier& tier);

// How far a player is in a list whose levels open one after the other, each with a star on the one before.
struct CampaignStars {
  std::vector<int> ofLevel;

  static CampaignStars Of(const PuzzleListSO& list);  // by the medals on this device
  int Count() const { return static_cast<int>(ofLevel.size()); }
  bool IsUnlocked(int index) const { return index == 0 || (index > 0 && index < Count() && ofLevel[index - 1] > 0); }
  int FirstBlocking() const;  // -1 when every level has a star
  int NextToPlay() const { return FirstBlocking() < 0 ? Count() - 1 : FirstBlocking(); }
  int TotalStars() const;
  int MaxStars() const { return 3 * Count(); }
};

std::string MedalName(int stars);

}  // namespace features
