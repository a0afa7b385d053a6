#pragma once
// The end of a match as the player is told it: on the large screen where there is one, else on the HUD's own panel.

#include "match/end/game_over_panel.h"
#include "match/hud/game_hud.h"
#include "net/wire/economy_records.h"

namespace match {

class GameOver : public HudPanel {
 public:
  static constexpr double GameOverDelaySeconds = 2.5;  // in which the king is seen to fall
  static constexpr double MelodySeconds = 4;           // of the result's own, before there is music again
  Ref<GameOverPanel> gameOverPanel;
  FIELDS(GameOver, gameOverPanel)

  bool IsPending() const { return _gameOverRoutine.IsRunning(); }
  bool IsShown() const;
  void TrackTDLevelStart(GameManager& game);  // each frame

  void Enabled() override;
  void Started() override;
  void Disabled() override;

 private:
  bool UseNewEndScreen(const GameManager& game) const;

  void OnGameOver(Name winnerId);
  Sequence ShowGameOverAfterDelay(Name winnerId);
  void ShowGameOverNow(Name winnerId);
  void ShowOnScreen(GameManager& game, GameOverResult result, Name winnerId);
  void ShowOnPanel(GameManager& game, GameOverResult result, std::string text);
  void ShowTDGameOver(GameManager& game);
  void TellHowItEnded();

  void ListenToRewards();
  void ApplyRewardTexts();
  void OnTDRewards(int gold, int xp);
  void OnTDRewardConfigForEnd(const std::vector<net::TDRewardInfo>& rewards);

  void OnReplayLastTurnClicked();
  Sequence ReplayLastTurnRoutine(Ref<Object> cover);
  void OpenMatchReport();
  void OnRestartClicked();
  void OnMenuClicked();
  std::function<void()> WhileThere(void (GameOver::*action)());

  engine::SequenceHandle _gameOverRoutine, _replay;
  MatchRewards _rewards;
  EndRequest _lastEnd;
  GameOverResult _outcomeOfFirst =
      GameOverResult::Draw;  // the one at the left of the report: for spectators not theirs
  std::string _endLobbyLabel;  // none: where the match usually leads
  Name _tdTrackedGame;
  int _tdMaxBefore = -1;
  net::TDRewardInfo _tdLevelReward;
};

}  // namespace match
