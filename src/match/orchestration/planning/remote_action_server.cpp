#include "match/orchestration/planning/remote_action_server.h"

#include "core/rules/action_validator.h"
#include "match/orchestration/online/id_mapping.h"
#include "net/connection/correlated_requests.h"
#include "net/network_manager.h"

namespace match {

using core::ActionResponse, core::ActionValidator;

namespace {

void Rename(core::GameAction& action, const MatchSession& match) {
  if (!match.IsTDMultiplayerMode()) return;
  action.PawnId = RemapIdToServer(action.PawnId, match.realUserId);
  if (action.TargetPawnId) action.TargetPawnId = RemapIdToServer(*action.TargetPawnId, match.realUserId);
}

ActionResponse Refusal(const net::ActionResultMessage& reply, const char* unnamed) {
  return ActionResponse::Fail(net::IsEmpty(reply.Message) ? unnamed : *reply.Message);
}

}  // namespace


void RemoteActionServer::Reset(Name playerId) {
  IActionServer::Reset(playerId);
  const net::NetworkManager* network = net::NetworkManager::Instance();
  _gameId = network ? network->CurrentGameId() : "";
  _turn = std::make_shared<int>();
}

void RemoteActionServer::SubmitAction(const core::GameAction& action, Answer answer) {
  net::NetworkManager* network = net::NetworkManager::Instance();
  if (!_state || !_plan) return answer(ActionResponse::Fail("Game not initialized"));
  if (_gameId.empty() || !network) return answer(ActionResponse::Fail("No game ID"));
  core::GameAction sent = action;
  _match.mirror.MirrorSingleActionInPlace(sent);
  Rename(sent, _match);
  network->requests.PlanActionAsync(_gameId, sent, _state->TurnNumber,
                                    [this, action, answer, turn = std::weak_ptr(_turn)](const net::ActionResultMessage& reply) {
    if (turn.expired()) return answer(ActionResponse::Fail("Action is for a different turn"));
    if (!reply.Success) return answer(Refusal(reply, "Server rejected action"));
    ActionValidator::QueueAction(*_state, _plan->Actions, action);
    answer(ActionResponse::Ok());
  });
}

void RemoteActionServer::CancelActionsForPawn(Name pawnId, Answer answer) {
  net::NetworkManager* network = net::NetworkManager::Instance();
  if (!_plan) return answer(ActionResponse::Fail("Game not initialized"));
  if (_gameId.empty() || !network) return answer(ActionResponse::Fail("No game ID"));
  Name sent = _match.IsTDMultiplayerMode() ? RemapIdToServer(pawnId, _match.realUserId) : pawnId;
  network->requests.CancelPawnActionsAsync(_gameId, sent.String(),
                                           [this, pawnId, answer, turn = std::weak_ptr(_turn)](const net::ActionResultMessage& reply) {
    if (turn.expired()) return answer(ActionResponse::Fail("Action is for a different turn"));
    if (!reply.Success) return answer(Refusal(reply, "Server rejected cancel"));
    DropActionsOf(pawnId);
    answer(ActionResponse::Ok());
  });
}

void RemoteActionServer::DropActionsOf(Name pawnId) {
  if (_state) {
    core::Plan remaining;
    ActionValidator::BuildCancelledActions(*_state, _plan->Actions, pawnId, remaining);
    _plan->Actions = std::move(remaining);
    return;
  }
  std::erase_if(_plan->Actions, [pawnId](const core::GameAction& action) {
    bool isForPawn = action.Type == core::ActionType::Resurrect || action.Type == core::ActionType::Evolve;
    return action.PawnId == pawnId || (isForPawn && action.TargetPawnId == pawnId);
  });
}

core::PlayerActions ForServer(core::PlayerActions plan, const MatchSession& match) {
  for (core::GameAction& action : plan.Actions) Rename(action, match);
  match.mirror.MirrorActionsInPlace(plan);
  return plan;
}

}  // namespace match
