#include "match/orchestration/ending/match_exit.h"

#include "match/orchestration/ending/match_end.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/puzzles/puzzle_sprint.h"
#include "net/match/match_channel.h"
#include "net/match/spectator_channel.h"
#include "net/network_manager.h"

namespace match {

bool MatchExit::CanForfeit() const { return GameManager::Instance() && GameManager::Instance()->ending().CanForfeit(); }

void MatchExit::RequestForfeit() {
  if (GameManager* game = GameManager::Instance()) game->ending().RequestForfeit();
}

void MatchExit::Leave() {
  GameManager* game = GameManager::Instance();
  if (!game) return;
  if (game->sprint().IsSprintMode() && game->sprint().SprintScore() > 0) return game->sprint().EndSprint();
  net::NetworkManager* network = net::NetworkManager::Instance();
  if (network && game->IsLiveSpectator()) network->spectating.LeaveSpectate();
  else if (network && game->IsOnlineMode()) network->match.ForfeitGame();
  game->ReturnToMainMenu();
}

bool MatchExit::IsLostByLeaving() const {
  GameManager* game = GameManager::Instance();
  const GameState* state = game ? game->CurrentState() : nullptr;
  if (game && game->IsPuzzleSprint()) return game->sprint().SprintScore() > 0;
  bool isOnDevice = game && (game->gameMode == GameMode::Solo || game->gameMode == GameMode::TowerDefense);
  return isOnDevice && !game->IsReplay && state && state->Phase != core::GamePhase::Finished;
}

}  // namespace match
