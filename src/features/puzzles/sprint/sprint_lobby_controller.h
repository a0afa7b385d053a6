#pragma once
// In the scene "Game": what stands before a sprint, and its start.

#include "content/puzzles/puzzle_so.h"
#include "engine/assets/template.h"
#include "engine/text/text.h"
#include "features/common.h"
#include "ui/escape/escape_router.h"

namespace net {
struct SprintLeaderboardEvent;
}

namespace features {

// The sprint's best players as a plain list, for where there is no tower.
struct SprintLeaderboardRow : Component {
  Ref<Text> rankText, usernameText, scoreText;
  Ref<Graphic> background;
  Color defaultBackgroundColor{0, 0, 0, 0.25f}, playerBackgroundColor{0.95f, 0.78f, 0.2f, 0.7f};
  Color defaultTextColor, playerTextColor{0, 0, 0, 1};
  FIELDS(SprintLeaderboardRow, rankText, usernameText, scoreText, background, defaultBackgroundColor,
         playerBackgroundColor, defaultTextColor, playerTextColor)

  void Bind(int rank, std::string_view username, int score, bool isLocalPlayer);
};

class SprintLeaderboardPanel : public ui::ClosableView {
 public:
  Ref<Object> rowsContainer, loadingObject, emptyObject;
  Ref<SprintLeaderboardRow> rowPrefab;
  Ref<Button> startSprintButton;
  Ref<Text> titleText, rankSummaryText;
  FIELDS_AFTER(ClosableView, SprintLeaderboardPanel, rowsContainer, loadingObject, emptyObject, rowPrefab,
               startSprintButton, titleText, rankSummaryText)

  void Open();
  void Close();  // by the player
  void Hide() { SetActive(*this, false); }
  void StartSprint();
  base::Event<> StartSprintClicked, ClosedByUser;

  void Created() override;

 private:
  void OnLeaderboardReceived(const net::SprintLeaderboardEvent& board);
  void Write();

  int _rank = 0, _totalPlayers = 0;
};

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
