#include "features/training/training_rewards.h"

#include <algorithm>

#include "net/network_manager.h"
#include "net/puzzles/puzzle_channel.h"

namespace features {

using net::PuzzleCampaignInfo, net::PuzzleCampaignMilestoneInfo;

static net::PuzzleChannel* Server() {
  net::NetworkManager& network = net::NetworkManager::Instance();
  return network.IsConnected() ? &network.puzzles : nullptr;
}

TrainingReward TrainingReward::Of(TrainingList list, const PuzzleCampaignInfo* campaign) {
  if (!campaign || !campaign->found) return {};
  auto top = std::ranges::max_element(campaign->milestones, {}, &PuzzleCampaignMilestoneInfo::stars);
  if (top == campaign->milestones.end() || top->stars <= 0) return {};
  int done = campaign->CountsCompletions() ? list.DoneCount() : list.StarCount();
  const std::vector<int>& claimed = campaign->claimedMilestones;
  bool isClaimed = done >= top->stars && (claimed.empty() || std::ranges::count(claimed, top->stars));
  State state = !campaign->pendingMilestones.empty() ? State::Ready : isClaimed ? State::Claimed : State::Locked;
  return {&*top, state, std::min(done, top->stars)};
}

const PuzzleCampaignInfo* TrainingRewards::Campaign(const PuzzleListSO* list) {
  if (!list || !list->listId) return nullptr;
  std::string id = list->listId.String();
  if (_asked.insert(id).second && Server()) Server()->GetPuzzleCampaign(id);
  auto known = _campaigns.find(id);
  return known == _campaigns.end() ? nullptr : &known->second;
}

bool TrainingRewards::EntryHasPendingReward(const TrainingEntry& entry) {
  for (int i = 0; i < entry.ListCount(); ++i)
    if (RewardOf(entry.List(i)).state == TrainingReward::State::Ready) return true;
  return false;
}

std::vector<int> TrainingRewards::DisplayOrder(std::span<const TrainingEntry> entries) {
  std::vector<std::tuple<int, float, int>> ranked;
  for (int i = 0; i < std::ssize(entries); ++i) {
    if (!entries[i].IsVisible()) continue;
    float progress = entries[i].Progress();
    int rank = EntryHasPendingReward(entries[i]) ? 0 : progress >= 1 ? 3 : progress > 0 ? 1 : 2;
    ranked.emplace_back(rank, rank == 1 ? -progress : 0, i);
  }
  std::ranges::sort(ranked);
  std::vector<int> order;
  for (const auto& [rank, progress, index] : ranked) order.push_back(index);
  return order;
}

void TrainingRewards::Claim(const PuzzleListSO* list) {
  const PuzzleCampaignInfo* campaign = Campaign(list);
  if (!Server() || _claiming || !campaign || campaign->pendingMilestones.empty()) return;
  _claiming = true;
  Server()->ClaimPuzzleMilestone(campaign->campaignId, campaign->pendingMilestones.front());
}

void TrainingRewards::Take(const PuzzleCampaignInfo& campaign) {
  _campaigns[campaign.campaignId] = campaign;
  _claiming = false;
}

void TrainingRewards::TakeClaim(const std::string& campaignId, int stars, bool claimed) {
  _claiming = false;
  auto known = _campaigns.find(campaignId);
  if (known == _campaigns.end()) return;
  std::erase(known->second.pendingMilestones, stars);
  std::vector<int>& taken = known->second.claimedMilestones;
  if (claimed && !std::ranges::count(taken, stars)) taken.push_back(stars);
}

}  // namespace features
