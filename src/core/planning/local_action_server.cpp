#include "core/planning/local_action_server.h"

namespace core {
namespace {

ActionResponse ResponseOf(const ValidationResult& result) {
  return result ? ActionResponse::Ok() : ActionResponse{false, result.ErrorMessage};
}

}  // namespace

void LocalActionServer::SubmitAction(const GameAction& action, Answer answer) { answer(Submit(action)); }
void LocalActionServer::CancelActionsForPawn(base::Name pawnId, Answer answer) { answer(Cancel(pawnId)); }

ActionResponse LocalActionServer::Submit(const GameAction& action) {
  if (!_state || !_plan) return ActionResponse::Fail("Game not initialized");
  return ResponseOf(_validator.TryQueue(*_state, _plan->PlayerId, _plan->Actions, action));
}

ActionResponse LocalActionServer::Cancel(base::Name pawnId) {
  if (!_state || !_plan) return ActionResponse::Fail("Game not initialized");
  PlayerActions rest{_plan->PlayerId, {}};
  if (auto cancelled = ActionValidator::BuildCancelledActions(*_state, _plan->Actions, pawnId, rest.Actions);
      !cancelled)
    return ResponseOf(cancelled);
  if (!ActionValidator::CheckFinalPositionCollisions(*_state, rest)) {
    constexpr std::string_view key = "code.localactionserver.impossible_d_annuler_deux_de_vos_pions_se";
    constexpr std::string_view french = "Impossible d'annuler : deux de tes pions se retrouveraient sur la même case.";
    return ActionResponse::Fail(text ? text(key, french) : std::string(french));
  }
  if (auto enterable = ActionValidator::CheckHumanEnterable(*_state, rest); !enterable) return ResponseOf(enterable);
  auto submittable = _validator.KeepsTurnSubmittable(*_state, _plan->PlayerId, _plan->Actions, rest.Actions);
  if (submittable) _plan->Actions = std::move(rest.Actions);
  return ResponseOf(submittable);
}

}  // namespace core
