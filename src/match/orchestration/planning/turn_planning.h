#pragma once
// Planning of the local player's turn: actions go in and out one by one, then the plan is submitted.

#include "core/rules/action_validator.h"
#include "engine/objects/task.h"
#include "match/orchestration/match_session.h"

namespace match {

using core::ActionResponse;

class LocalTurns;

class TurnPlanning {
 public:
  TurnPlanning(MatchSession& match, LocalTurns& localTurns) : _match(match), _localTurns(localTurns) {}

  // Refusals say why, in the player's words. A turn number that is given must be the current one.
  engine::Task<ActionResponse> AddActionAsync(core::GameAction action, int turnNumber = -1);
  engine::Task<ActionResponse> RemoveActionsForPawnAsync(Name pawnId);
  void TakeBackSend(Name enemyId);  // the last one bought; it is gone whatever the server answers
  bool TakeBackRevival(Name reviverId);  // as well; false: none was planned
  bool AwaitsAnswers() const { return _openRequests > 0; }  // the plan may be about to change
  // These ask nobody.
  void RemoveLastAction();
  void RemoveActionAt(int index);
  void ClearActions();

  const core::PlayerActions* PendingPlayerActions() const;
  int PendingMoveCount() const;
  using LeaveOut = std::function<bool(const core::GameAction&)>;
  int GetReservedEnergy(const LeaveOut& leaveOut = {}) const;
  core::ActionValidator::ReservedEnergyBreakdown GetReservedEnergyBreakdown() const;

  bool SubmitTurn();    // false: refused, and the player was told why; planning goes on
  void CancelSubmit();  // only online
  bool CanCancelSubmit() const;
  bool IsTurnValidated() const { return _match.IsTDMultiplayerMode() ? _match.IsPlayerReady : _match.TurnSubmitted; }

  // How many pawns may act in one turn; puzzles set it. 0: as many as the rules allow.
  int maxActingPawns = 0;
  std::vector<core::TDSendableEnemy> enemyCatalogue;  // what enemies cost that can be sent

 private:
  core::PlayerActions* Plan() const;
  const core::PlayerActions* UnpaidPlan() const;
  bool SubmitTurnToServer();
  bool TooManyPawns(const core::GameAction& action) const;
  ActionResponse Refusal(const core::GameAction& action, int turnNumber) const;
  void ShowRefusal(std::string_view reason) const;
  core::IActionServer::Answer Awaited(engine::TaskSource<ActionResponse> answer, std::string logOfSuccess = {});

  MatchSession& _match;
  LocalTurns& _localTurns;
  int _openRequests = 0;
};

}  // namespace match
