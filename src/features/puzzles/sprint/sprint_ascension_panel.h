#pragma once
// The window before a sprint and after it. It outlives scenes, and keeps the leaderboard that it last heard of.

#include "features/puzzles/sprint/asc_columns.h"
#include "features/puzzles/sprint/asc_tower_view.h"
#include "match/end/lasting_window.h"
#include "ui/escape/escape_router.h"

namespace features {

// The sprint's window: the tower between two columns.
class SprintAscensionView : public ui::ClosableView {
 public:
  Ref<Text> titleText, subtitleText, loadingText;
  Ref<Object> notice;
  Ref<AscTowerView> tower;
  Ref<Button> upButton, downButton, startPill, mePill, topPill;
  Ref<Text> startPillText, mePillText, topPillText;
  Ref<AscRulesColumn> leftLobby;
  Ref<AscRunColumn> leftEnd;
  Ref<AscRecordColumn> right;
  Ref<Button> goButton, menuButton;
  Ref<Text> goLabel, menuLabel;
  FIELDS_AFTER(ClosableView, SprintAscensionView, titleText, subtitleText, loadingText, notice, tower, upButton,
               downButton, startPill, mePill, topPill, startPillText, mePillText, topPillText, leftLobby, leftEnd,
               right, goButton, menuButton, goLabel, menuLabel)

  void Show(const Ascent& ascent, bool isOnline);
  void CenterOnFloor(int floor, bool animate);

  void Created() override;

 private:
  void ShowTexts(bool isEnd);

  int _meFloor = 0, _topFloor = 0;
};

class SprintAscensionPanel : public match::LastingWindow<SprintAscensionPanel, SprintAscensionView> {
 public:
  static constexpr std::string_view ObjectName = "SprintAscensionPanel";
  using Action = std::function<void()>;

  // Without a template these show nothing, and say so.
  static content::Layouts Look() {
    return content::Layouts::Of(&SprintAscensionScreenSO::panelPrefab, &SprintAscensionScreenSO::panelPrefabMobile);
  }
  static bool HasConfig() { return IsAvailable(); }
  static bool TryShowLobbyFromMenu(Action loadSprintScene);
  static bool TryShowLobby(Action onStart, Action onClose);
  static bool TryShowEnd(FinishedSprint run, Action onRestart, Action onMenu);
  static void Hide() { SetActive(OpenView(), false); }

  static bool ConsumeSkipLobby();  // the run was begun in the menu's window
  FinishedSprint Baseline();       // of a run that begins now

  void Created() override;

 private:
  bool Show(std::optional<FinishedSprint> run, Action onGo, Action onLeave);
  void EnsureListening();
  void TakePlayer();
  void Refresh();
  void Leave(Action then);
  void OnLeaderboardReceived(const net::SprintLeaderboardEvent& board);
  void OnResultSaved(const net::SprintResultEvent& result);

  Ascent _ascent;
  Action _onGo, _onLeave;
  bool _skipLobby = false, _wasRecordCheered = false;
};

}  // namespace features
