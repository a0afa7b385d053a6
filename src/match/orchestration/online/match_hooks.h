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

// What the orchestrator needs of tournaments: the turns that a caster is sent when he comes late.
struct CasterHooks : net::TournamentHooks {
  void OnSpectateStart(const std::string& gameId, bool caster, const net::Text& tournamentId,
                       const net::Text& tournamentMatchId) override;
  void OnCastBacklogTurn(const std::string& gameId, int turnNumber, const base::Shared<core::TurnResult>& result,
                         const std::vector<core::PlayerActions>& plans) override;

 private:
  std::string _watchedGameId;
};

}  // namespace match
