#pragma once
// In the scene "Game": what stands before a sprint, and its start.

#include "content/puzzles/puzzle_so.h"
#include "features/puzzles/sprint/sprint_leaderboard_panel.h"

namespace features {

class SprintLobbyController : public Component {
 public:
  Ref<SprintLeaderboardPanel> panel;
  std::vector<base::Name> sprintLists;  // what is played without a server
  base::Name sprintThemeOverride;
  content::MapEnvironment sprintEnvironmentOverride = content::MapEnvironment::None;
  FIELDS(SprintLobbyController, panel, sprintLists, sprintThemeOverride, sprintEnvironmentOverride)

  void OpenForFirstTime();
  void ShowLeaderboard();
  void StartSprintNow();

 private:
  void ApplyLobbyEnvironment();
};

void LeaveForMainMenu();  // from whatever is being played

}  // namespace features
