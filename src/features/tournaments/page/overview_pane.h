#pragma once
// What there is to win in a tournament, and how it is played.

#include "features/tournaments/page/drawing.h"

namespace features::tournament_page {

struct Fact {
  std::string key, value;
};
std::vector<Fact> ShortFacts(const Summary& summary);  // for the hero
void WriteFacts(Ref<TournamentFactView> line, Part container, const std::vector<Fact>& facts);

class OverviewPane {
 public:
  void Render(TournamentPageView& view, const Summary& summary);
  void ForgetRewards() { _rewardsSig.clear(); }  // their pictures have changed

 private:
  void RenderRewards(TournamentPageView& view, std::vector<net::TournamentRewardTierInfo> tiers);

  std::string _rewardsSig;  // drawn anew, a tile would close its tooltip
};

}  // namespace features::tournament_page
