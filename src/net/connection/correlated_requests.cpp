/*
 * Sends game requests and hands each answer to the callback of the request that has the same id.
 * Ask files the callback in _pending under a fresh id, then sends; CompleteRequest, Update or
 * CancelAll takes it out again, whichever comes first. Each removes the entry before calling, so a
 * callback may ask or cancel anew without being called twice.
 */
#include "net/connection/correlated_requests.h"

#include "base/clock.h"
#include "base/json.h"
#include "base/log.h"
#include "core/model/action.h"
#include "core/rules/reasons.h"
#include "net/connection/dispatcher.h"
#include "net/wire/match_records.h"

namespace net {

using core::Refusal;

CorrelatedRequests::CorrelatedRequests(Connection& server, Dispatcher& dispatcher) : _server(server) {
  // Both kinds of answer are taken as a PlanAnswer: the id, not the type, decides which request is
  // done.
  dispatcher.On<ActionResult>([this](const ActionResult& answer) { CompleteRequest(answer); });
  dispatcher.On<CancelResult>([this](const CancelResult& answer) { CompleteRequest(answer); });
}

void CorrelatedRequests::PlanActionAsync(const std::string& gameId, const core::GameAction& gameAction, int turnNumber,
                                         Answered answered) {
  Ask("planAction", gameId, {"gameAction", gameAction}, turnNumber, std::move(answered));
}

void CorrelatedRequests::CancelPawnActionsAsync(const std::string& gameId, const std::string& pawnId,
                                                Answered answered) {
  // The empty turn number leaves that key out of the message.
  Ask("cancelPawnActions", gameId, {"pawnId", pawnId}, {}, std::move(answered));
}

void CorrelatedRequests::CancelSendEnemyAsync(const std::string& gameId, const std::string& enemyId,
                                              Answered answered) {
  Ask("cancelSendEnemy", gameId, {"enemyId", enemyId}, {}, std::move(answered));
}

void CorrelatedRequests::Ask(std::string_view action, const std::string& gameId, Key subject,
                             std::optional<int> turnNumber, Answered answered) {
  // The refusal comes before Ask returns, so a caller must be ready for its callback to run inside
  // the call.
  if (!_server.IsConnected() || gameId.empty())
    return answered({.Refusal = Refusal(core::reasons::NotConnected).Message()});
  std::string id = "req_" + std::to_string(++_counter);
  // Filed before sending, so that the send report finds it. The endless deadline keeps time spent
  // waiting to be sent from counting.
  _pending[id] = {std::move(answered), std::numeric_limits<double>::infinity()};
  _server.SendMessage(action, {{"gameId", gameId}, {"requestId", id}, std::move(subject), {"turnNumber", turnNumber}},
                      [this, id](bool) {
                        // The entry may be gone by now, answered or called off. Otherwise the time
                        // starts here: sent at uptime 12, the request is late from 17 on.
                        if (auto found = _pending.find(id); found != _pending.end())
                          found->second.deadline = base::Uptime() + TimeoutSeconds;
                      });
}

void CorrelatedRequests::CompleteRequest(const PlanAnswer& answer) {
  // An absent id becomes an empty key, which matches nothing since the ids filed start with
  // "req_". An answer that comes after the timeout finds no entry either and is dropped.
  auto request = _pending.extract(OrEmpty(answer.requestId));
  if (!request) return;
  core::RefusalMessage refusal = OrEmpty(answer.refusal);
  // Replaces the text within the refusal, with an empty one if the answer has no message.
  refusal.Message = OrEmpty(answer.message);
  request.mapped().answered({answer.requestId, answer.success, std::move(refusal)});
}

void CorrelatedRequests::CancelAll() {
  // The map is emptied first: what a callback asks for now goes into the new map and isn't called
  // off with the rest.
  for (auto& [id, request] : std::exchange(_pending, {}))
    request.answered({.Refusal = Refusal(core::reasons::CalledOff).Message()});
}

void CorrelatedRequests::Update() {
  auto isLate = [now = base::Uptime()](const auto& entry) { return now >= entry.second.deadline; };
  // Searches from the start after each callback, which may have changed the map and made iterators
  // invalid. A request added meanwhile has an endless deadline or one counted from now, so the
  // loop ends.
  for (auto late = std::ranges::find_if(_pending, isLate); late != _pending.end();
       late = std::ranges::find_if(_pending, isLate)) {
    auto request = _pending.extract(late);
    base::LogWarning("Request " + request.key() + " timed out");
    request.mapped().answered({.Refusal = Refusal(core::reasons::NoAnswer).Message()});
  }
}

}  // namespace net
