/*
 * Answers the settings window by asking the GameManager's flows, so it keeps no state of its own.
 * Giving up goes to MatchEnd, while Leave picks a way out that suits what is running.
 */
#include "match/orchestration/ending/match_exit.h"

#include "match/orchestration/ending/match_end.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/history/replay_controller.h"
#include "match/orchestration/puzzles/puzzle_sprint.h"
#include "net/match/match_channel.h"
#include "net/match/spectator_channel.h"
#include "net/network_manager.h"
#include "ui/loc/loc.h"

namespace match {

bool MatchExit::CanForfeit() const { return GameManager::Instance().ending().CanForfeit(); }

void MatchExit::RequestForfeit() { GameManager::Instance().ending().RequestForfeit(); }

// The first case that fits wins. A sprint with a score is ended so that it counts, while one at 0
// goes on to the menu. The server is told before ReturnToMainMenu, which drops the match the
// checks depend on.
void MatchExit::Leave() {
  GameManager& game = GameManager::Instance();
  if (game.ownExit) return game.ownExit();
  if (game.IsReplay && ReplayController::IsRunning()) return ReplayController::Instance()->Quit();
  if (game.sprint().IsSprintMode() && game.sprint().SprintScore() > 0) return game.sprint().EndSprint();
  net::NetworkManager& network = net::NetworkManager::Instance();
  if (game.IsLiveSpectator()) network.spectating.LeaveSpectate();
  else if (game.IsOnlineMode()) network.match.ForfeitGame();
  game.ReturnToMainMenu();
}

std::string MatchExit::LeaveLabel() const {
  switch (GameManager::Instance().Kind().mode) {
    case GameMode::PuzzleEdit: return ui::Loc::TOr("settings.leave_editor", "Quitter l'éditeur");
    case GameMode::Lesson: return ui::Loc::TOr("lesson.ui.quit", "Quitter la leçon");
    default: return ui::Loc::T("ui.quitter_la_partie");
  }
}

std::string MatchExit::LeaveWarning() const {
  GameManager& game = GameManager::Instance();
  if (int floors = game.IsPuzzleSprint() ? game.sprint().SprintScore() : 0)
    return ui::Loc::TOr("settings.leave_sprint_hint", "Le sprint s'arrête là. Tes {0} étages comptent.", floors);
  const GameState* state = game.CurrentState();
  // An empty text stands for nothing to warn of: no state, a finished match, a replay.
  if (!game.Kind().isLostOnLeaving || game.IsReplay || !state || state->Phase == core::GamePhase::Finished) return {};
  return ui::Loc::TOr("settings.leave_hint", "La partie s'arrête là et ne reprend pas.");
}

}  // namespace match
