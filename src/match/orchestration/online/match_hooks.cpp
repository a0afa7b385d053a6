/*
 * Each question and request of the connection goes straight on to the one GameManager, which is
 * looked up anew at every call. The hooks therefore hold no state of their own.
 */
#include "match/orchestration/online/match_hooks.h"

#include "match/orchestration/game_manager.h"
#include "match/orchestration/online/online_match.h"

namespace match {

const core::GameState* OrchestratorHooks::CurrentState() const { return GameManager::Instance().CurrentState(); }

// Without a held state there is nothing to mark and the call does nothing.
void OrchestratorHooks::MarkDraw() {
  if (GameManager& game = GameManager::Instance(); game.State()) game.State()->IsDraw = true;
}

std::string OrchestratorHooks::LocalPlayerId() const { return GameManager::Instance().LocalPlayerId().String(); }

bool OrchestratorHooks::IsLiveSpectator() const { return GameManager::Instance().IsLiveSpectator(); }

void OrchestratorHooks::ShowParticipants(const net::Participants& participants) {
  GameManager::Instance().online().TakeParticipants(participants);
}

void OrchestratorHooks::ResumeOnlineGame(const net::GameResume& match) {
  GameManager::Instance().online().ResumeOnlineGame(match);
}

void OrchestratorHooks::ReturnToMainMenu() { GameManager::Instance().ReturnToMainMenu(); }

}  // namespace match
