#pragma once
// To the server, each list of the training is a campaign of the same id. This is what it has told of them.

#include <map>
#include <set>

#include "features/training/champion_tutorial_catalog.h"
#include "net/wire/puzzle_records.h"

namespace features {

struct TrainingReward {
  enum class State { Locked, Ready, Claimed };

  const net::PuzzleCampaignMilestoneInfo* top = nullptr;  // none: the list brings nothing
  State state = State::Locked;
  int progress = 0;  // at most its stars

  static TrainingReward Of(TrainingList list, const net::PuzzleCampaignInfo* campaign);
};

class TrainingRewards {
 public:
  void AskAnew() { _asked.clear(); }
  const net::PuzzleCampaignInfo* Campaign(const PuzzleListSO* list);  // the first call asks the server
  TrainingReward RewardOf(const PuzzleListSO* list) { return TrainingReward::Of({list}, Campaign(list)); }
  bool EntryHasPendingReward(const TrainingEntry& entry);

  // Those with a reward to claim, then begun ones by their progress, untouched ones, finished ones.
  std::vector<int> DisplayOrder(std::span<const TrainingEntry> entries);

  bool IsClaiming() const { return _claiming; }
  void Claim(const PuzzleListSO* list);
  void Take(const net::PuzzleCampaignInfo& campaign);
  void TakeClaim(const std::string& campaignId, int stars, bool claimed);

 private:
  std::map<std::string, net::PuzzleCampaignInfo> _campaigns;
  std::set<std::string> _asked;
  bool _claiming = false;
};

}  // namespace features
