/*
 * Sends the player's orders and cancellations to the server and keeps the local plan in step with
 * the replies. What the local rules accept is planned and answered at once, and Confirm takes it
 * back if the server refuses; the rest waits for the reply. In TD multiplayer mode nothing is done
 * ahead, and pawn ids are translated before sending. Replies and timers hold a weak pointer to
 * _turn, which Reset replaces, so that those of an earlier turn leave the new plan alone.
 */
#include "match/orchestration/planning/remote_action_server.h"

#include "core/rules/action_validator.h"
#include "core/rules/reasons.h"
#include "match/board/board_renderer.h"
#include "match/board/contents/planned_views.h"
#include "match/orchestration/online/id_mapping.h"
#include "net/connection/correlated_requests.h"
#include "net/network_manager.h"

namespace match {

namespace reasons = core::reasons;
using core::ActionResponse, core::ActionValidator;

namespace {

void Rename(core::GameAction& action, const MatchSession& match) {
  if (!match.IsTDMultiplayerMode()) return;
  action.PawnId = RemapIdToServer(action.PawnId, match.realUserId);
  if (action.TargetPawnId) action.TargetPawnId = RemapIdToServer(*action.TargetPawnId, match.realUserId);
}

ActionResponse Refusal(const net::ActionResultMessage& reply, const core::Reason& unnamed) {
  return reply.Refusal.Message.empty() ? ActionResponse::Fail(unnamed) : ActionResponse{false, reply.Refusal};
}

bool IsSame(const core::GameAction& one, const core::GameAction& other) {
  return std::tie(one.Type, one.PawnId, one.TargetPosition, one.SpellId, one.TargetPawnId) ==
         std::tie(other.Type, other.PawnId, other.TargetPosition, other.SpellId, other.TargetPawnId);
}

void Drop(std::vector<core::GameAction>& actions, const core::GameAction& action) {
  auto found = std::ranges::find_if(actions, [&](const core::GameAction& one) { return IsSame(one, action); });
  // At most one entry goes, so an order that was sent twice needs two replies to be cleared.
  if (found != actions.end()) actions.erase(found);
}

}  // namespace

void RemoteActionServer::Reset(Name playerId) {
  IActionServer::Reset(playerId);
  _gameId = net::NetworkManager::Instance().CurrentGameId();
  // The old token dies here, and the weak pointers that waiting replies and timers hold expire
  // with it. Without a new one they would act on the next turn's plan.
  _turn = std::make_shared<int>();
  _unconfirmed.clear();
  _unconfirmedCancels = 0;
}

bool RemoteActionServer::TryAtOnce(const core::GameAction& action) {
  if (_match.IsTDMultiplayerMode()) return false;
  if (!ActionValidator().TryQueue(*_state, _plan->PlayerId, _plan->Actions, action)) return false;
  _unconfirmed.push_back(action);
  _match.orchestrator.Start(ShowIfLate(action.PawnId));
  return true;
}

bool RemoteActionServer::TryCancelAtOnce(Name pawnId) {
  // The state is tested here because CancelActionsForPawn asks for no more than a plan.
  if (_match.IsTDMultiplayerMode() || _match.TurnSubmitted || !_state) return false;
  if (!ActionValidator().TryCancel(*_state, _plan->PlayerId, _plan->Actions, pawnId)) return false;
  ++_unconfirmedCancels;
  return true;
}

// Quick answers change nothing that is seen.
Sequence RemoteActionServer::ShowIfLate(Name pawnId) {
  std::weak_ptr<int> turn = _turn;
  co_await engine::RealSeconds(0.5);
  if (turn.expired() || !_match.board) co_return;
  if (std::ranges::count(_unconfirmed, pawnId, &core::GameAction::PawnId))
    _match.board->plans().SetUncertain(pawnId, true);
}

// Without an answer the action stays: it goes out again with the whole plan.
void RemoteActionServer::Confirm(const core::GameAction& action, const net::ActionResultMessage& reply) {
  if (!reply.RequestId) return;
  // Has to come before the count: the uncertain mark belongs to the pawn, and goes when none of
  // his orders wait any longer.
  Drop(_unconfirmed, action);
  if (_match.board && !std::ranges::count(_unconfirmed, action.PawnId, &core::GameAction::PawnId))
    _match.board->plans().SetUncertain(action.PawnId, false);
  if (reply.Success) return;
  // Finds nothing if the player has put a different order in its place, and the newer one then
  // stays.
  Drop(_plan->Actions, action);
  if (onTakenBack) onTakenBack(reply.Refusal);
}

void RemoteActionServer::SubmitAction(const core::GameAction& action, Answer answer) {
  net::NetworkManager& network = net::NetworkManager::Instance();
  if (!_state || !_plan) return answer(ActionResponse::Fail(reasons::NoMatch));
  if (_gameId.empty()) return answer(ActionResponse::Fail(reasons::NoGameId));
  // This copy is turned and renamed for the server. The original keeps the view's tiles and local
  // ids, which the local plan needs.
  core::GameAction sent = action;
  _match.mirror.MirrorSingleActionInPlace(sent);
  Rename(sent, _match);
  // If this succeeds the caller gets his answer now, and the reply goes to Confirm instead of
  // answering a second time. Otherwise the action enters the plan when the server agrees.
  bool isPlanned = TryAtOnce(action);
  if (isPlanned) answer(ActionResponse::Ok());
  network.requests.PlanActionAsync(
      _gameId, sent, _state->TurnNumber,
      [this, action, answer, isPlanned, turn = std::weak_ptr(_turn)](const net::ActionResultMessage& reply) {
        if (isPlanned) return turn.expired() ? void() : Confirm(action, reply);
        if (turn.expired()) return answer(ActionResponse::Fail(reasons::OtherTurn));
        if (!reply.Success) return answer(Refusal(reply, reasons::ServerRefusedAction));
        ActionValidator::QueueAction(*_state, _plan->Actions, action);
        answer(ActionResponse::Ok());
      });
}

void RemoteActionServer::CancelActionsForPawn(Name pawnId, Answer answer) {
  net::NetworkManager& network = net::NetworkManager::Instance();
  if (!_plan) return answer(ActionResponse::Fail(reasons::NoMatch));
  if (_gameId.empty()) return answer(ActionResponse::Fail(reasons::NoGameId));
  Name sent = _match.IsTDMultiplayerMode() ? RemapIdToServer(pawnId, _match.realUserId) : pawnId;
  bool isCancelled = TryCancelAtOnce(pawnId);
  if (isCancelled) answer(ActionResponse::Ok());
  network.requests.CancelPawnActionsAsync(
      _gameId, sent.String(),
      [this, pawnId, answer, isCancelled, turn = std::weak_ptr(_turn)](const net::ActionResultMessage& reply) {
        if (isCancelled) {  // by now the pawn may have new orders
          // Reset has set the count to zero for a new turn, so a late reply must not lower it.
          if (!turn.expired() && reply.RequestId) --_unconfirmedCancels;
          return;
        }
        if (turn.expired()) return answer(ActionResponse::Fail(reasons::OtherTurn));
        if (!reply.Success) return answer(Refusal(reply, reasons::ServerRefusedCancel));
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
  // Without a state the rules can't work out the cancellation. The pawn's own orders go, and so do
  // Resurrect and Evolve orders aimed at him, while a spell aimed at him stays.
  std::erase_if(_plan->Actions, [pawnId](const core::GameAction& action) {
    bool isForPawn = action.Type == core::ActionType::Resurrect || action.Type == core::ActionType::Evolve;
    return action.PawnId == pawnId || (isForPawn && action.TargetPawnId == pawnId);
  });
}

core::PlayerActions ForServer(core::PlayerActions plan, const MatchSession& match) {
  // The plan came by value, so the caller's own keeps its local ids and the tiles of the view.
  for (core::GameAction& action : plan.Actions) Rename(action, match);
  match.mirror.MirrorActionsInPlace(plan);
  return plan;
}

}  // namespace match
