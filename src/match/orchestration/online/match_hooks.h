#pragma once
// What the connection asks the orchestrator, whether there is one yet or not.

#include "net/hooks.h"

namespace match {

struct OrchestratorHooks : net::MatchHooks {
  const core::GameState* CurrentState() const override;
  void MarkDraw() override;
  std::string LocalPlayerId() const override;
  bool IsLiveSpectator() const override;
  void ShowParticipants(const net::Participants& participants) override;
  void ClearPendingBootMode() override;
  void StartPendingMatch(net::PendingVersusMatch pending) override;
  void ResumeOnlineGame(const net::ServerMessage& message) override;
  bool ReturnToMainMenu() override;
};

}  // namespace match
