/*
 * Fills the reward lines from two server events, which it listens to while enabled. Enabling first
 * hides the panel and the XP line, so nothing left from an earlier match shows until new events
 * come.
 */
#include "match/end/match_end_rewards_display.h"

#include "match/end/screen/parts.h"
#include "net/economy/economy_channel.h"
#include "net/network_manager.h"

namespace match {

void MatchEndRewardsDisplay::Enabled() {
  Hide();
  SetActive(xpEarnedText, false);
  net::NetworkManager& network = net::NetworkManager::Instance();
  WhileEnabled(network.economy.OnMatchRewards, &MatchEndRewardsDisplay::ShowRewards);
  WhileEnabled(network.economy.OnXpGained, &MatchEndRewardsDisplay::ShowXp);
}

void MatchEndRewardsDisplay::ShowRewards(int gold, int eloDelta, int newElo,
                                         const std::vector<net::CompletedQuestInfo>& quests) {
  SetActive(rewardsPanel, true);
  SetText(goldEarnedText, base::Format("+{0} Gold", gold));
  // An unchanged rating gives an empty text instead of a line with a zero.
  ShowLine(eloChangeText, eloDelta ? base::Format("ELO: {0} ({1})", Signed(eloDelta), newElo) : "");
  ShowLine(questCompletedText,
           base::Join(quests, "\n", [](const auto& quest) { return "Quete terminee : " + quest.displayName; }));
}

void MatchEndRewardsDisplay::ShowXp(int xp, const std::string& source) {
  // XP from any other source is left out, as these lines tell of the match alone.
  if (source == "match") ShowLine(xpEarnedText, base::Format("+{0} XP", xp));
}

}  // namespace match
