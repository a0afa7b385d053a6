#include "match/orchestration/online/match_hooks.h"

#include "core/model/multiboard_state.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/online/online_match.h"

namespace match {

const core::GameState* OrchestratorHooks::CurrentState() const {
  const GameManager* game = GameManager::Instance();
  return game ? game->CurrentState() : nullptr;
}

void OrchestratorHooks::MarkDraw() {
  if (GameManager* game = GameManager::Instance(); game && game->State()) game->State()->IsDraw = true;
}

std::string OrchestratorHooks::LocalPlayerId() const {
  const GameManager* game = GameManager::Instance();
  return game ? game->LocalPlayerId().String() : "";
}

bool OrchestratorHooks::IsLiveSpectator() const {
  const GameManager* game = GameManager::Instance();
  return game && game->IsLiveSpectator();
}

void OrchestratorHooks::ShowParticipants(const net::Participants& participants) {
  if (GameManager* game = GameManager::Instance()) game->online().TakeParticipants(participants);
}

void OrchestratorHooks::ClearPendingBootMode() { HandOffs::PendingBootMode.reset(); }

void OrchestratorHooks::StartPendingMatch(net::PendingVersusMatch pending) {
  HandOffs::PendingBootMode = GameMode::TDMultiplayer;
  HandOffs::PendingOnlineGameId = std::move(pending.gameId);
  HandOffs::PendingOnlinePlayerIds = std::move(pending.playerIds);
  HandOffs::PendingMultiboardState = std::move(pending.multiboardState);
  HandOffs::PendingOnlineGameState = std::move(pending.state);
}

void OrchestratorHooks::ResumeOnlineGame(const net::ServerMessage& message) { OnlineMatch::ResumeOnlineGame(message); }

bool OrchestratorHooks::ReturnToMainMenu() {
  GameManager* game = GameManager::Instance();
  if (game) game->ReturnToMainMenu();
  return game != nullptr;
}

}  // namespace match
