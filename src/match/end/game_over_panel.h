#pragma once
// The HUD's own end of a match: a crest, the result, what was earned, and where to go on.

#include "engine/skeleton/skeleton_graphic.h"
#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "match/end/end_request.h"
#include "net/wire/economy_records.h"

namespace match {

class GameOverPanel : public Component {
 public:
  static constexpr bool needsRectangle = true;
  Ref<engine::Text> textScoreResult;
  Ref<engine::Text> gameOverWaveText, gameOverRecordText;
  Ref<engine::Text> eloDeltaText, goldEarnedText, xpEarnedText;
  Ref<engine::Text> tournamentOutcome;
  Ref<engine::Button> restartButton, menuButton, replayLastTurnButton;
  Ref<engine::SkeletonGraphic> resultSkeleton;
  std::string victoryAnimation = "victory_main", defeatAnimation = "defeat_main", drawAnimation = "draw_main";
  bool loopResultAnimation = true;
  FIELDS(GameOverPanel, textScoreResult, gameOverWaveText, gameOverRecordText, eloDeltaText, goldEarnedText,
         xpEarnedText, tournamentOutcome, restartButton, menuButton, replayLastTurnButton, resultSkeleton,
         victoryAnimation, defeatAnimation, drawAnimation, loopResultAnimation)

  // A line or a button without a text is left out.
  struct Content {
    GameOverResult result = GameOverResult::Draw;
    std::string title, wave, record, restartLabel, menuLabel;
  };
  void Show(const Content& content);
  void ShowRewards(const MatchRewards& rewards);
  void ShowRewardsToClaim(int gold, int xp);
  void ShowTournamentOutcome(const std::string& text);
  void SetMenuButtonLabel(const std::string& label);

 private:
  void PlayResultAnimation(GameOverResult result);
};

Color ColorForResult(GameOverResult result);

// A match's rewards as plain lines, for any screen that wants them: it listens to the server by itself.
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
