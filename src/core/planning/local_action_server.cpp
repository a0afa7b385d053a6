/*
 * Checks actions against the rules on the spot and calls the answer before returning. Both a state
 * and a plan must be set first; until then every request is refused with NoMatch, and the
 * validator isn't asked.
 */
#include "core/planning/local_action_server.h"

#include "core/rules/reasons.h"

namespace core {

void LocalActionServer::SubmitAction(const GameAction& action, Answer answer) { answer(Submit(action)); }
void LocalActionServer::CancelActionsForPawn(base::Name pawnId, Answer answer) { answer(Cancel(pawnId)); }

ActionResponse LocalActionServer::Submit(const GameAction& action) {
  if (!_state || !_plan) return ActionResponse::Fail(reasons::NoMatch);
  return ActionResponse::Of(_validator.TryQueue(*_state, _plan->PlayerId, _plan->Actions, action));
}

ActionResponse LocalActionServer::Cancel(base::Name pawnId) {
  if (!_state || !_plan) return ActionResponse::Fail(reasons::NoMatch);
  return ActionResponse::Of(_validator.TryCancel(*_state, _plan->PlayerId, _plan->Actions, pawnId));
}

}  // namespace core
