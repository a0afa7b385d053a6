/*
 * Answers the connection's questions and passes on its requests through an interface that the net
 * side declares, so it needs no orchestrator type.
 */
#pragma once
// What the connection asks the orchestrator.

#include "net/hooks.h"

namespace match {

struct OrchestratorHooks : net::MatchHooks {
  const core::GameState* CurrentState() const override;
  void MarkDraw() override;
  std::string LocalPlayerId() const override;
  bool IsLiveSpectator() const override;
  void ShowParticipants(const net::Participants& participants) override;
  void ResumeOnlineGame(const net::GameResume& match) override;
  void ReturnToMainMenu() override;
};

}  // namespace match
