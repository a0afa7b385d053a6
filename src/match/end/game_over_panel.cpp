/*
 * Fills the HUD's result panel and, apart from it, a rewards display for other screens. The panel
 * is passive: its owner calls Show for the result and further methods for rewards and the
 * tournament line, and a part whose text is empty gets hidden. The display works the other way
 * round and listens to the network's economy events while it is enabled. The two share no state.
 */
#include "match/end/game_over_panel.h"

#include "base/log.h"
#include "engine/skeleton/rig/skeleton_data.h"
#include "match/end/screen/parts.h"
#include "net/economy/economy_channel.h"
#include "net/network_manager.h"
#include "ui/loc/loc.h"

namespace match {
namespace {

using ui::Loc;

void ShowText(engine::Part part, const std::string& text) {
  engine::SetActive(part, !text.empty());
  // The search has to include inactive objects, since the line above has just switched the part
  // off if the text is empty.
  if (part) engine::SetText(part->InChildren<engine::Text>(engine::Inactive::Include), text);
}

}  // namespace

Color ColorForResult(GameOverResult result) {
  constexpr Color victoryColor{0, 0.6246f, 1, 1}, defeatColor{0.886f, 0.231f, 0.231f, 1};
  constexpr Color drawColor{0.62f, 0.62f, 0.62f, 1};
  return ResultLook::Of(result, victoryColor, defeatColor, drawColor);
}

void GameOverPanel::Show(const Content& content) {
  object().SetActive(true);
  engine::SetText(textScoreResult, content.title);
  engine::SetColor(textScoreResult, ColorForResult(content.result));
  ShowText(gameOverWaveText, content.wave);
  ShowText(gameOverRecordText, content.record);
  ShowText(restartButton, content.restartLabel);
  ShowText(menuButton, content.menuLabel);
  PlayResultAnimation(content.result);
}

void GameOverPanel::SetMenuButtonLabel(const std::string& label) { ShowText(menuButton, label); }

void GameOverPanel::ShowTournamentOutcome(const std::string& text) { ShowText(tournamentOutcome, text); }

void GameOverPanel::ShowRewards(const MatchRewards& rewards) {
  // A negative number brings its own minus, so just the plus is added: a delta of 12 with a new
  // rating of 1012 gives "ELO : +12 (1012)".
  std::string elo =
      base::Format("ELO : {0}{1} ({2})", rewards.eloDelta > 0 ? "+" : "", rewards.eloDelta, rewards.newElo);
  ShowText(eloDeltaText, rewards.has && rewards.eloDelta != 0 ? elo : "");
  ShowText(goldEarnedText, rewards.has ? Loc::T("gameover.gold_earned", rewards.gold) : "");
  ShowText(xpEarnedText, rewards.has && rewards.xp > 0 ? base::Format("+{0} XP", rewards.xp) : "");
}

// Writes to the same two lines as ShowRewards, so the later call wins; the ELO line stays as it
// was.
void GameOverPanel::ShowRewardsToClaim(int gold, int xp) {
  ShowText(goldEarnedText, gold > 0 ? Loc::TOr("gameover.gold_to_claim", "+{0} or à récupérer", gold) : "");
  ShowText(xpEarnedText, xp > 0 ? Loc::TOr("gameover.xp_to_claim", "+{0} XP à récupérer", xp) : "");
}

void GameOverPanel::PlayResultAnimation(GameOverResult result) {
  const std::string& name = ResultLook::Of(result, victoryAnimation, defeatAnimation, drawAnimation);
  if (!resultSkeleton || name.empty() || !resultSkeleton->State()) return;
  // PlayCrest gets the first try, and the bare name is looked up when it returns false. A missing
  // animation costs a warning and leaves the rest of the panel as shown.
  if (PlayCrest(resultSkeleton, name, loopResultAnimation)) return;
  if (resultSkeleton->skeleton->Data()->FindAnimation(name)) {
    engine::Play(resultSkeleton, name, loopResultAnimation, 0);
  } else {
    base::LogWarning(
        base::Format("[GameHUD] Animation de fin '{0}' introuvable dans le skeleton du GameOverPanel "
                     "(essayé '{0} start', '{0} idle', '{0}') — animation ignorée.",
                     name));
  }
}

void MatchEndRewardsDisplay::Enabled() {
  Hide();
  // Hidden apart from the panel because ShowRewards never touches this line: XP comes with an
  // event of its own.
  SetActive(xpEarnedText, false);
  net::NetworkManager& network = net::NetworkManager::Instance();
  WhileEnabled(network.economy.OnMatchRewards, &MatchEndRewardsDisplay::ShowRewards);
  WhileEnabled(network.economy.OnXpGained, &MatchEndRewardsDisplay::ShowXp);
}

void MatchEndRewardsDisplay::ShowRewards(int gold, int eloDelta, int newElo,
                                         const std::vector<net::CompletedQuestInfo>& quests) {
  SetActive(rewardsPanel, true);
  SetText(goldEarnedText, base::Format("+{0} Gold", gold));
  ShowLine(eloChangeText, eloDelta ? base::Format("ELO: {0} ({1})", Signed(eloDelta), newElo) : "");
  ShowLine(questCompletedText,
           base::Join(quests, "\n", [](const auto& quest) { return "Quete terminee : " + quest.displayName; }));
}

void MatchEndRewardsDisplay::ShowXp(int xp, const std::string& source) {
  // XP from other sources can arrive while the screen is open and must not be shown as earned in
  // this match.
  if (source == "match") ShowLine(xpEarnedText, base::Format("+{0} XP", xp));
}

}  // namespace match
