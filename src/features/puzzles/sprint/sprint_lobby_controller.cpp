/*
 * Decides what stands before a sprint in the game scene: an immediate start, the tower window, or
 * a plain leaderboard list where the tower can't be shown. OpenForFirstTime makes that choice, and
 * every way to begin ends in StartSprintNow. The list panel asks the server for the board on Open,
 * fills its rows when the answer comes, and reports the player's choice through two events.
 */
#include "features/puzzles/sprint/sprint_lobby_controller.h"

#include "base/log.h"
#include "core/model/server_records.h"
#include "engine/objects/world.h"
#include "features/puzzles/play/puzzle_lists.h"
#include "features/puzzles/sprint/sprint_ascension_panel.h"
#include "match/board/ground/map_manager.h"
#include "match/end/screen/parts.h"
#include "match/orchestration/game_manager.h"
#include "menu/shell/scene/game_scene.h"
#include "net/network_manager.h"
#include "net/puzzles/sprint_channel.h"
#include "ui/connection/server_questions.h"
#include "ui/loc/loc.h"
#include "ui/widgets/scene_transition.h"

namespace features {

using net::NetworkManager, ui::Loc;

void SprintLeaderboardRow::Bind(int rank, std::string_view username, int score, bool isLocalPlayer) {
  SetText(rankText, std::to_string(rank));
  SetText(usernameText, username.empty() ? "—" : username);
  SetText(scoreText, std::to_string(score));
  SetColor(background, isLocalPlayer ? playerBackgroundColor : defaultBackgroundColor);
  for (const Ref<Text>& text : {rankText, usernameText, scoreText})
    SetColor(text, isLocalPlayer ? playerTextColor : defaultTextColor);
}

void SprintLeaderboardPanel::Created() {
  WhenClicked(closeButton, *this, &SprintLeaderboardPanel::Close);
  WhenClicked(startSprintButton, *this, &SprintLeaderboardPanel::StartSprint);
  WhileAlive(ui::LocalizationManager::OnLanguageChanged, &SprintLeaderboardPanel::Write);
}

// Runs on opening, on each filled board and on a change of language, so the rank and total are
// kept in fields to be written again.
void SprintLeaderboardPanel::Write() {
  SetText(titleText, Loc::T("sprint.leaderboard_title"));
  SetText(rankSummaryText,
          Loc::T("code.sprintleaderboardpanel.tu_es_0_sur_1", ui::LocFormat::Ordinal(_rank), _totalPlayers));
}

void SprintLeaderboardPanel::Open() {
  // Activated before the subscription below, which lasts only while the panel is enabled.
  SetActive(*this, true);
  Write();
  if (rowsContainer) rowsContainer->ClearChildren();
  // Stays hidden until a board brings a rank; the numbers written so far may be old.
  SetActive(rankSummaryText, false);
  SetActive(loadingObject, menu::IsOnline());
  SetActive(emptyObject, !menu::IsOnline());
  net::SprintChannel& sprint = NetworkManager::Instance().sprint;
  // Subscribed before asking, so that the answer finds its listener.
  WhileEnabled(sprint.OnSprintLeaderboardReceived, &SprintLeaderboardPanel::OnLeaderboardReceived, "board");
  ui::AskServer(*this, [&sprint] { sprint.SendGetSprintLeaderboard(); });
}

void SprintLeaderboardPanel::OnLeaderboardReceived(const net::SprintLeaderboardEvent& board) {
  SetActive(loadingObject, false);
  SetActive(emptyObject, board.Slice.empty());
  if (board.Slice.empty()) return;
  if (rowsContainer) rowsContainer->ClearChildren();
  const std::string& me = NetworkManager::Instance().UserId();
  for (const core::SprintLeaderboardEntry& entry : board.Slice)
    if (Object* row = match::ShownCopy(rowPrefab, rowsContainer))
      row->Get<SprintLeaderboardRow>()->Bind(entry.Rank, entry.Username, entry.BestScore,
                                             !me.empty() && me == entry.UserId);
  // A rank below 1 means that the player has no place to tell of.
  SetActive(rankSummaryText, board.Rank >= 1);
  _rank = board.Rank;
  _totalPlayers = board.TotalPlayers;
  Write();
}

void SprintLeaderboardPanel::Close() {
  // A second close while already hidden must not raise the event again, which would leave for the
  // menu twice.
  if (!object().IsActiveSelf()) return;
  Hide();
  ClosedByUser.Raise();
}

void SprintLeaderboardPanel::StartSprint() {
  // Hides without raising ClosedByUser, which would lead to the menu instead of the sprint.
  Hide();
  StartSprintClicked.Raise();
}

void LeaveForMainMenu() { match::GameManager::Instance().ReturnToMainMenu(); }

void SprintLobbyController::OpenForFirstTime() {
  ApplyLobbyEnvironment();
  // The flag is set when the run was begun in the menu's window, so the player isn't asked twice.
  SprintAscensionPanel::ConsumeSkipLobby() ? StartSprintNow() : ShowLeaderboard();
}

void SprintLobbyController::ApplyLobbyEnvironment() {
  if (auto* maps = world().Find<match::MapManager>())
    maps->SetEnvironmentOverride(content::MapEnvironment::Observatoire);
}

void SprintLobbyController::ShowLeaderboard() {
  // The tower window outlives scenes, so this may be called after the controller is gone; the Ref
  // is tested for that.
  auto start = [self = Ref<SprintLobbyController>(this)] {
    if (self) self->StartSprintNow();
  };
  // True means that the tower window is open and has taken both callbacks; the list below is only
  // the fallback.
  if (SprintAscensionPanel::TryShowLobby(start, &LeaveForMainMenu)) return;
  if (!panel) return base::LogError("[SprintLobbyController] No SprintLeaderboardPanel assigned.");
  WhileAlive(panel->StartSprintClicked, start, "start");
  WhileAlive(panel->ClosedByUser, &LeaveForMainMenu, "close");
  panel->Open();
}

void SprintLobbyController::StartSprintNow() {
  StartSprintOf(sprintLists, sprintThemeOverride, sprintEnvironmentOverride);
}

}  // namespace features
