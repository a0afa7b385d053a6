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
  PlayerActions rest{_plan->PlayerId, {}};
  if (auto cancelled = ActionValidator::BuildCancelledActions(*_state, _plan->Actions, pawnId, rest.Actions);
      !cancelled)
    return ActionResponse::Of(cancelled);
  if (!ActionValidator::CheckFinalPositionCollisions(*_state, rest))
    return ActionResponse::Fail(reasons::CancelCollides);
  if (auto enterable = ActionValidator::CheckHumanEnterable(*_state, rest); !enterable)
    return ActionResponse::Of(enterable);
  auto submittable = _validator.KeepsTurnSubmittable(*_state, _plan->PlayerId, _plan->Actions, rest.Actions);
  if (submittable) _plan->Actions = std::move(rest.Actions);
  return ActionResponse::Of(submittable);
}

}  // namespace core
