/*
 * Takes actions into the local player's plan and out of it, then submits the plan. Adding, and
 * cancelling by pawn, go through the session's action server, whose answer completes the task that
 * the caller got. Taking back a send or a revival, and removal by index, edit the pending list
 * directly. SubmitTurn checks the plan, sends it when online, and otherwise starts resolving it.
 * The session's TurnSubmitted and IsPlayerReady flags record how far the turn has got, and most
 * methods look at them first.
 */
#include "match/orchestration/planning/turn_planning.h"

#include <algorithm>

#include "base/log.h"
#include "base/text.h"
#include "core/rules/reasons.h"
#include "match/orchestration/crowd.h"
#include "match/orchestration/planning/own_plan.h"
#include "match/orchestration/planning/remote_action_server.h"
#include "match/orchestration/solo/local_turns.h"
#include "net/match/match_channel.h"
#include "net/network_manager.h"
#include "ui/loc/loc.h"
#include "ui/loc/refusal_text.h"
#include "ui/notice/error_toast.h"
#include "ui/sound/sound_manager.h"

namespace match {
namespace {

using base::Format, ui::Loc;
using engine::Task, engine::TaskSource;
namespace reasons = core::reasons;

}  // namespace

// The pending list is reached through the action server, and callers change it in place. Null when
// there is no server.
core::PlayerActions* TurnPlanning::Plan() const {
  return _match.actionServer ? _match.actionServer->GetPendingActions() : nullptr;
}

const core::PlayerActions* TurnPlanning::PendingPlayerActions() const { return Plan(); }

// --- actions ----------------------------------------------------------------------------------------------------

bool TurnPlanning::TooManyPawns(const core::GameAction& action) const {
  if (maxActingPawns <= 0) return false;
  base::OrderedSet<> acting;
  for (const core::GameAction& planned : _match.PendingActions()) {
    // A pawn that acts already may act again, whatever the limit. With a limit of 2 and actions
    // planned for pawns A and B, another one for A passes here, while one for C is refused below.
    if (planned.PawnId == action.PawnId) return false;
    // A set, so three actions by two pawns count as 2.
    acting.Add(planned.PawnId.String());
  }
  if (static_cast<int>(acting.size()) < maxActingPawns) return false;
  base::LogWarning(
      Format("[AddActionAsync] Blocked by actionsPerTurn: action '{0}' pawnId='{1}', existing=[{2}], limit={3}",
             base::NameOf(action.Type), action.PawnId, base::Join(acting, ","), maxActingPawns));
  return true;
}

// A success: the action may be asked for.
ActionResponse TurnPlanning::Refusal(const core::GameAction& action, int turnNumber) const {
  // The first check that applies decides the reason the player gets, so their order matters.
  if (_match.isLiveSpectator) return ActionResponse::Fail(reasons::Watching);
  if (_match.TurnSubmitted) return ActionResponse::Fail(reasons::TurnSubmitted);
  if (_match.IsResolving) return ActionResponse::Fail(reasons::TurnResolving);
  const GameState* state = _match.CurrentState();
  // A negative number, the default, skips this check.
  if (turnNumber >= 0 && state && state->TurnNumber != turnNumber) return ActionResponse::Fail(reasons::OtherTurn);
  if (!_match.actionServer) return ActionResponse::Fail(reasons::NoMatch);
  if (_match.IsSpectating() && action.Type != core::ActionType::SendEnemy)
    return ActionResponse::Fail(reasons::Watching);
  if (TooManyPawns(action)) return ActionResponse::Fail(reasons::TooManyPawns, maxActingPawns);
  // Without a state this counts as a success and the next line returns, so the state can be
  // dereferenced further down.
  core::ValidationResult own = state ? OwnPlan(_match).Check(action) : core::ValidationResult::Success();
  if (own) return ActionResponse::Ok();
  core::Plan plan{_match.PendingActions().begin(), _match.PendingActions().end()};
  // The refusal stands by now; the rules are asked only to choose its reason. If they would allow
  // the action, the reason of the first check is given.
  core::ValidationResult byRules = core::ActionValidator().TryQueue(*state, _match.localPlayerId, plan, action);
  return ActionResponse::Of(byRules ? own : byRules);  // what both refuse has its exact reason there
}

// Every request is answered, by its time-out at last.
core::IActionServer::Answer TurnPlanning::Awaited(TaskSource<ActionResponse> answer, std::string logOfSuccess) {
  // Counted before the request is made, so an answer that comes during the call already finds it
  // in the count.
  ++_openRequests;
  // The answer may come after the match has ended. The captured reference to the orchestrator
  // tells: once it is gone, neither the counter nor the session is touched, but the task is still
  // completed, so nobody waits forever.
  return [this, answer, logOfSuccess, game = Ref<Component>(_match.orchestrator)](const ActionResponse& response) {
    if (game) --_openRequests;
    // The plan has changed, so an earlier declaration of readiness no longer holds.
    if (game && response.Success) _match.IsPlayerReady = false;
    if (!response.Success) base::LogWarning("Invalid action: " + response.Refusal.Message);
    else if (!logOfSuccess.empty()) base::LogInfo(logOfSuccess);
    answer.Complete(response);
  };
}

Task<ActionResponse> TurnPlanning::AddActionAsync(core::GameAction action, int turnNumber) {
  ActionResponse refusal = Refusal(action, turnNumber);
  // A refusal comes back as a task that is complete already, and the action server is never asked.
  if (!refusal.Success) return Task<ActionResponse>::Of(std::move(refusal));
  TaskSource<ActionResponse> answer;
  // The callback holds its own copy of the source and completes through it the task returned
  // below.
  _match.actionServer->SubmitAction(
      action, Awaited(answer, Format("Action added: {0} for pawn {1}", base::NameOf(action.Type), action.PawnId)));
  return answer.GetTask();
}

// Online, actions can still be cancelled after the turn was submitted.
Task<ActionResponse> TurnPlanning::RemoveActionsForPawnAsync(Name pawnId) {
  auto refuse = [](const core::Reason& why) { return Task<ActionResponse>::Of(ActionResponse::Fail(why)); };
  if (_match.isLiveSpectator || _match.IsSpectating()) return refuse(reasons::Watching);
  if (!_match.actionServer) return refuse(reasons::NoMatch);
  // Offline the turn is being resolved from this plan already.
  if (_match.TurnSubmitted && !_match.IsOnlineMode()) return refuse(reasons::TurnSubmitted);
  TaskSource<ActionResponse> answer;
  _match.actionServer->CancelActionsForPawn(pawnId, Awaited(answer));
  return answer.GetTask();
}

void TurnPlanning::TakeBackSend(Name enemyId) {
  std::span<const core::GameAction> plan = _match.PendingActions();
  // Searches from the end to find the latest purchase. For a send, SpellId holds the id of the
  // enemy.
  auto last = std::find_if(plan.rbegin(), plan.rend(), [enemyId](const core::GameAction& action) {
    return action.Type == core::ActionType::SendEnemy && action.SpellId == enemyId;
  });
  if (last == plan.rend() || _match.TurnSubmitted) return;
  // Turns the reverse iterator into an index. With four actions and the match at index 2, the
  // distance to rend is 3, and 3 - 1 gives 2.
  RemoveActionAt(static_cast<int>(plan.rend() - last) - 1);
  _match.IsPlayerReady = false;
  if (net::NetworkManager& network = net::NetworkManager::Instance(); _match.IsOnServer())
    network.requests.CancelSendEnemyAsync(network.CurrentGameId(), enemyId.String(), [](const auto&) {});
}

// A server that still knew of it would refuse to let him revive somebody else.
bool TurnPlanning::TakeBackRevival(Name reviverId) {
  std::span<const core::GameAction> plan = _match.PendingActions();
  auto revival = std::ranges::find_if(plan, [reviverId](const core::GameAction& action) {
    return action.Type == core::ActionType::Resurrect && action.PawnId == reviverId;
  });
  if (revival == plan.end()) return false;
  // Translated before the removal, as the iterator points into the list that is about to be erased
  // from. The server is then asked to cancel by the id of the revived pawn, in its own names, not
  // by that of the reviver.
  core::GameAction told = ForServer({{}, {*revival}}, _match).Actions[0];
  RemoveActionAt(static_cast<int>(revival - plan.begin()));
  _match.IsPlayerReady = false;
  if (net::NetworkManager& network = net::NetworkManager::Instance(); _match.IsOnServer())
    network.requests.CancelPawnActionsAsync(network.CurrentGameId(), told.TargetPawnId.value_or(Name()).String(),
                                            [](const auto&) {});
  return true;
}

// An empty plan gives index -1, which RemoveActionAt ignores.
void TurnPlanning::RemoveLastAction() { RemoveActionAt(static_cast<int>(_match.PendingActions().size()) - 1); }

// An index out of range, or a missing plan, changes nothing.
void TurnPlanning::RemoveActionAt(int index) {
  core::PlayerActions* plan = Plan();
  if (plan && index >= 0 && index < static_cast<int>(plan->Actions.size()))
    plan->Actions.erase(plan->Actions.begin() + index);
}

void TurnPlanning::ClearActions() {
  if (core::PlayerActions* plan = Plan()) plan->Actions.clear();
}

// --- questions --------------------------------------------------------------------------------------------------

int TurnPlanning::PendingMoveCount() const {
  int moves = 0;
  // The comparison adds 1 for a move and 0 for anything else.
  for (const core::GameAction& action : _match.PendingActions()) moves += action.Type == core::ActionType::Move;
  return moves;
}

// The last turn is paid, but its plan stays on show.
const core::PlayerActions* TurnPlanning::UnpaidPlan() const {
  // Null without a state, in a locked puzzle or after the end of the game; the energy questions
  // then answer with nothing reserved.
  const GameState* state = _match.CurrentState();
  bool isOver = _match.IsPuzzlePlayLocked || (state && state->Phase == core::GamePhase::Finished);
  return state && !isOver ? Plan() : nullptr;
}

int TurnPlanning::GetReservedEnergy(const LeaveOut& leaveOut) const {
  const core::PlayerActions* plan = UnpaidPlan();
  if (!plan) return 0;
  if (!leaveOut) return GetReservedEnergyBreakdown().Total();  // asked each frame: no copy
  core::Plan counted = plan->Actions;
  // Actions for which the caller's test is true are dropped from the copy alone, which tells what
  // would be reserved without them.
  std::erase_if(counted, leaveOut);
  return core::ActionValidator::ComputeReservedEnergy(*_match.CurrentState(), counted, enemyCatalogue);
}

core::ActionValidator::ReservedEnergyBreakdown TurnPlanning::GetReservedEnergyBreakdown() const {
  const core::PlayerActions* plan = UnpaidPlan();
  if (!plan) return {};
  return core::ActionValidator::ComputeReservedEnergyBreakdown(*_match.CurrentState(), plan->Actions, enemyCatalogue);
}

// --- submission -------------------------------------------------------------------------------------------------

bool TurnPlanning::SubmitTurn() {
  base::LogInfo(Format("[SubmitTurn] called. turnSubmitted={0}, gameMode={1}, isReady={2}", _match.TurnSubmitted,
                       base::NameOf(_match.gameMode), _match.IsPlayerReady));
  core::PlayerActions* plan = Plan();
  if (!plan || !_match.CurrentState() || _match.isLiveSpectator || _match.IsResolving) return false;
  // Keeps a second press from submitting the same turn again.
  if (_match.TurnSubmitted || _match.IsPlayerReady) return false;
  // The server checks plans for towers itself: enemies that are sent are paid from another purse.
  if (_match.IsTDMultiplayerMode() && _match.realUserId) {
    // The flags change only after a successful send, so a failed one leaves the player free to try
    // again.
    if (!SubmitTurnToServer()) return false;
    // TurnSubmitted stays untouched in this mode: IsTurnValidated and CancelSubmit go by
    // IsPlayerReady here.
    _match.IsPlayerReady = true;
    ui::SoundManager::Sfx(&ui::Sounds::turnSubmit);
    return true;
  }
  if (_match.flow) _match.flow->ShowOwnBoard();  // plans are checked against the current state
  // Checks the plan as a whole against the state, in addition to the check each action had when it
  // was added.
  core::ValidationResult valid = core::ActionValidator().ValidateActions(*_match.CurrentState(), *plan);
  if (!valid.IsValid) {
    ShowRefusal(ui::RefusalText(valid.Refusal.Message()));
    return false;
  }
  // Sending comes before the flag is set. Without a connection the turn stays open for planning.
  if (_match.IsOnlineMode() && !SubmitTurnToServer()) return false;
  _match.TurnSubmitted = true;
  TellCrowds(_match.orchestrator, &Crowd::StopIdling);
  ui::SoundManager::Sfx(&ui::Sounds::turnSubmit);
  // Offline the turn is resolved right away, by the flow if the match has one, else by the local
  // turns. Online nothing is resolved here.
  if (!_match.IsOnlineMode()) _match.flow ? _match.flow->ResolveTurn() : _localTurns.Begin();
  return true;
}

bool TurnPlanning::SubmitTurnToServer() {
  net::NetworkManager& network = net::NetworkManager::Instance();
  if (!network.IsConnected()) {
    base::LogError("Not connected to server");
    ShowRefusal(Loc::TOr("hud.not_connected", "Pas de connexion au serveur."));
    return false;
  }
  // ForServer takes the plan by value, so the player's own list keeps the board's frame. The
  // actions go out before Ready, so that readiness is declared for this plan.
  network.match.SubmitActions(ForServer(*Plan(), _match));
  network.match.Ready();
  base::LogInfo(Format("Submitted turn to server ({0} actions)", Plan()->Actions.size()));
  return true;
}

void TurnPlanning::ShowRefusal(std::string_view reason) const {
  base::LogWarning("Invalid actions: " + std::string(reason));
  ui::ErrorToast::ShowMessage(Loc::TOr("toast.title.turn", "Tour non valide"),
                              Loc::TOr("hud.turn_not_submittable", "{0}", reason));
}

// Taking a submission back needs a mode with opponents and a state still in its preparation phase.
bool TurnPlanning::CanCancelSubmit() const {
  const GameState* state = _match.CurrentState();
  return _match.Kind().hasOpponents && !_match.IsResolving && state && state->Phase == core::GamePhase::Preparation;
}

void TurnPlanning::CancelSubmit() {
  // The flag cleared next is the one that IsTurnValidated reads in the current mode; the other
  // keeps its value.
  if (_match.isLiveSpectator || !IsTurnValidated() || !CanCancelSubmit()) return;
  (_match.IsTDMultiplayerMode() ? _match.IsPlayerReady : _match.TurnSubmitted) = false;
  if (net::NetworkManager& network = net::NetworkManager::Instance(); network.IsConnected()) network.match.Unready();
  base::LogInfo("[CancelSubmit] turn submission retracted");
}

}  // namespace match
