#pragma once
// A match's rewards as plain lines, for any screen that wants them: it listens to the server by itself.

#include "engine/text/text.h"
#include "match/common.h"
#include "net/wire/economy_records.h"

namespace match {

class MatchEndRewardsDisplay : public Component {
 public:
  Ref<engine::Text> goldEarnedText, xpEarnedText, eloChangeText, questCompletedText;
  Ref<Object> rewardsPanel;
  FIELDS(MatchEndRewardsDisplay, goldEarnedText, xpEarnedText, eloChangeText, questCompletedText, rewardsPanel)

  void Hide() { engine::SetActive(rewardsPanel, false); }
  void Enabled() override;

 private:
  void ShowRewards(int gold, int eloDelta, int newElo, const std::vector<net::CompletedQuestInfo>& quests);
  void ShowXp(int xp, const std::string& source);
};

}  // namespace match
