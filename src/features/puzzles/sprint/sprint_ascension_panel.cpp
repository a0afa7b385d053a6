/*
 * Shows the window before and after a puzzle sprint, and keeps what it draws in one Ascent: the
 * player, the best score, the leaderboard standing, the finished run and its saved result.
 * TryShowLobby and TryShowEnd both go through Show, which stores the two callbacks, sets or clears
 * the run and calls Refresh. Refresh takes the player's data afresh and hands the Ascent to the
 * view, which picks its lobby or end look by whether there is a run. Baseline belongs at the start
 * of a run, before its result changes the best score and the standing.
 */
#include "features/puzzles/sprint/sprint_ascension_panel.h"

#include "match/orchestration/progress/progress.h"
#include "match/orchestration/puzzles/puzzle_sprint.h"
#include "menu/shell/scene/game_scene.h"
#include "net/connection/connection.h"
#include "net/network_manager.h"
#include "net/puzzles/sprint_channel.h"
#include "net/wardrobe/ownership.h"
#include "ui/connection/server_questions.h"
#include "ui/loc/loc.h"
#include "ui/loc/localization_manager.h"
#include "ui/sound/ui_sfx.h"

namespace features {

using net::NetworkManager, ui::Loc, ui::Sounds;

void SprintAscensionView::Created() {
  constexpr int floorsAClick = 4;
  // The scroll handlers use the tower unchecked, so without one no button is wired here.
  if (!tower) return;
  WhenClicked(upButton, *this, [this] { tower->ScrollByFloors(floorsAClick); });
  WhenClicked(downButton, *this, [this] { tower->ScrollByFloors(-floorsAClick); });
  WhenClicked(startPill, *this, [this] { CenterOnFloor(0, true); });
  // The floor is read at the click, so the pill follows the latest Show.
  WhenClicked(mePill, *this, [this] { CenterOnFloor(_meFloor, true); });
  WhenClicked(topPill, *this, [this] { CenterOnFloor(_topFloor, true); });
}

void SprintAscensionView::CenterOnFloor(int floor, bool animate) {
  if (tower) tower->CenterOnFloor(floor, animate);
}

void SprintAscensionView::Show(const Ascent& ascent, bool isOnline) {
  bool isEnd = ascent.run.has_value();
  _meFloor = ascent.MeFloor();
  _topFloor = ascent.TopFloor();
  ShowTexts(isEnd);
  SetText(loadingText, isOnline ? Loc::TOr("sprintasc.loading", "Chargement du classement...")
                                : Loc::TOr("sprintasc.offline", "Hors ligne : le classement n'est pas disponible."));
  // Offline the notice is up in both looks; online it is up only in the lobby, until a first board
  // has come.
  SetActive(notice, !isOnline || (!isEnd && !ascent.standing.HasBoard));
  SetActive(menuButton, isEnd);
  SetActive(leftLobby, !isEnd);
  SetActive(leftEnd, isEnd);
  if (tower) tower->BuildTower(ascent);
  // The columns were switched just above, so these checks fill only the one that is now in use.
  if (IsActive(leftLobby)) leftLobby->Show();
  if (IsActive(leftEnd)) leftEnd->Show(ascent);
  if (right) right->Show(ascent);
}

void SprintAscensionView::ShowTexts(bool isEnd) {
  SetText(titleText, Loc::TOr("sprintasc.title", "SPRINT DE PUZZLE"));
  SetText(subtitleText, isEnd ? Loc::TOr("sprintasc.subtitle_end", "L'Ascension · terminé")
                              : Loc::TOr("sprintasc.subtitle_lobby", "L'Ascension · 5 minutes"));
  SetText(startPillText, Loc::TOr("sprintasc.pill_start", "Voir le départ"));
  SetText(mePillText, isEnd ? Loc::TOr("sprintasc.pill_me_end", "Mon drapeau")
                            : Loc::TOr("sprintasc.pill_me", "Revenir à mon record"));
  SetText(topPillText, Loc::TOr("sprintasc.pill_top", "Voir le sommet"));
  SetText(goLabel, isEnd ? Loc::TOr("sprintasc.go_again", "REGRIMPER") : Loc::TOr("sprintasc.go", "GRIMPER"));
  SetText(menuLabel, Loc::TOr("sprintasc.back_menu", "Retour au menu"));
}

bool SprintAscensionPanel::TryShowLobbyFromMenu(Action loadSprintScene) {
  auto climb = [load = std::move(loadSprintScene)] {
    // Set before the load, because the lobby of the new scene consumes it to start the run without
    // asking again.
    Instance()._skipLobby = true;
    load();
  };
  return TryShowLobby(climb, nullptr);
}

// Reads and clears in one step, so that one click in the menu skips one lobby and no later one.
bool SprintAscensionPanel::ConsumeSkipLobby() { return std::exchange(Instance()._skipLobby, false); }

bool SprintAscensionPanel::TryShowLobby(Action onStart, Action onClose) {
  if (!Instance().Show(std::nullopt, std::move(onStart), std::move(onClose))) return false;
  // Asked only after Show, which has subscribed to the answer by then.
  ui::AskServer(OpenView(), [] { NetworkManager::Instance().sprint.SendGetSprintLeaderboard(); });
  OpenView()->CenterOnFloor(Instance()._ascent.MyBest(), false);
  return true;
}

bool SprintAscensionPanel::TryShowEnd(FinishedSprint run, Action onRestart, Action onMenu) {
  // Kept before the window is tried, so the best score counts even if no window can open.
  Instance()._ascent.KeepBest(run.score);
  if (!Instance().Show(std::move(run), std::move(onRestart), std::move(onMenu))) return false;
  // Aims two floors below the player's, but never below the ground: floor 12 centers on 10, floor
  // 1 on 0.
  OpenView()->CenterOnFloor(std::max(Instance()._ascent.MeFloor() - 2, 0), false);
  return true;
}

FinishedSprint SprintAscensionPanel::Baseline() {
  // Subscribing here lets the saved result be heard even if the window has not been opened yet.
  EnsureListening();
  TakePlayer();
  return {.prevBest = _ascent.MyBest(),
          .prevRank = _ascent.standing.MyRank,
          .prevSlice = _ascent.standing.Slice,
          .online = match::ConnectedServer() != nullptr};  // as the sprint itself sees it
}

void SprintAscensionPanel::Created() {
  WhileAlive(ui::LocalizationManager::OnLanguageChanged, &SprintAscensionPanel::Refresh);
}

// --- the window ---

bool SprintAscensionPanel::Show(std::optional<FinishedSprint> run, Action onGo, Action onLeave) {
  // If no view opens, the callbacks and the run of the last Show stay as they were.
  SprintAscensionView* view = Open();
  if (!view) return false;
  // The handlers read _onGo and _onLeave when clicked, so it does no harm that both are assigned
  // further down.
  auto climb = [this] {
    ui::UiSfx::Replace(&Sounds::sprintGo);
    Leave(_onGo);
  };
  WhenClicked(view->goButton, *this, climb, "go");
  WhenClicked(
      view->closeButton, *this, [this] { Leave(_onLeave); }, "close");
  WhenClicked(
      view->menuButton, *this, [this] { Leave(_onLeave); }, "menu");
  _onGo = std::move(onGo);
  _onLeave = std::move(onLeave);
  _wasRecordCheered = false;
  _ascent.result.reset();  // which was that to an earlier run, even where both end with the same score
  // An empty run is what makes this the lobby, so it has to be in place before Refresh draws.
  _ascent.run = std::move(run);
  EnsureListening();
  Refresh();
  return true;
}

// Takes the callback by value and hides first: the callback may open this window again, which
// would replace the stored callbacks, and a later Hide would close the new window.
void SprintAscensionPanel::Leave(Action then) {
  Hide();
  if (then) then();
}

void SprintAscensionPanel::Refresh() {
  if (!IsOpen()) return;
  TakePlayer();
  OpenView()->Show(_ascent, menu::IsOnline());
  // The flag is touched only once there is a record, so a refresh without one doesn't use up the
  // cheer, and later refreshes of the same window don't repeat it.
  if (!_ascent.IsNewRecord() || std::exchange(_wasRecordCheered, true)) return;
  ui::SoundManager::Sfx(&Sounds::sprintFlag);
  ui::SoundManager::Sfx(&Sounds::sprintRecord);
}

// --- what the server says ---

void SprintAscensionPanel::TakePlayer() {
  const NetworkManager& network = NetworkManager::Instance();
  _ascent.myUserId = network.UserId();
  _ascent.myAvatarId = network.ownership.EquippedAvatarId();
  _ascent.storedBest = match::PuzzleSprint::GetSprintBestScore();
}

void SprintAscensionPanel::EnsureListening() {
  NetworkManager& network = NetworkManager::Instance();
  WhileAlive(network.sprint.OnSprintLeaderboardReceived, &SprintAscensionPanel::OnLeaderboardReceived, "board");
  WhileAlive(network.sprint.OnSprintResultSaved, &SprintAscensionPanel::OnResultSaved, "result");
  // Without a connection the next run isn't ranked.
  WhileAlive(network.connection.OnDisconnected, &SprintAscensionPanel::Refresh, "lost");
  WhileAlive(network.connection.OnConnected, &SprintAscensionPanel::Refresh, "back");
}

// The window opened on the record that this device knew of; the account's may lie far from it.
void SprintAscensionPanel::OnLeaderboardReceived(const net::SprintLeaderboardEvent& board) {
  // Read before the standing is replaced, to tell below whether the best score moved and the tower
  // must be centered again.
  int bestBefore = _ascent.MyBest();
  _ascent.standing = {board.Slice, board.Rank, board.TotalPlayers, true};
  // With a run set, or the window closed, the board is only stored.
  if (_ascent.run || !IsOpen()) return;
  Refresh();
  if (_ascent.MyBest() != bestBefore) OpenView()->CenterOnFloor(_ascent.MyBest(), false);
}

void SprintAscensionPanel::OnResultSaved(const net::SprintResultEvent& result) {
  _ascent.standing = {result.Slice, result.Rank, result.TotalPlayers, true};
  if (!_ascent.run || _ascent.run->IsAnsweredBy(result)) _ascent.result = result;  // an earlier run's may come late
  // The run stays set after the window is hidden; Refresh itself returns if nothing is open.
  if (_ascent.run) Refresh();
}

}  // namespace features
