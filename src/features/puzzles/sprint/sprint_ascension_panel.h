#pragma once
// The window before a sprint and after it. It outlives scenes, and keeps the leaderboard that it last heard of.

#include "features/puzzles/sprint/sprint_ascension_view.h"
#include "match/end/lasting_window.h"

namespace features {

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
  bool _online = false, _skipLobby = false, _wasRecordCheered = false;
};

}  // namespace features
