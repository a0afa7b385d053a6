/*
 * Changes and checks plans with the planner and the validator of the rules. AddToPlan and
 * DropFromPlan each give EditPlan one step, which it tries on a temporary planner loaded with the
 * plan.
 */
#include "server/match/planning.h"

namespace server {
namespace {

// Rules throw for ids of what isn't there.
template <class Edit>
core::ActionResponse EditPlan(const core::GameState& state, core::PlayerActions& plan, Edit edit) {
  core::LocalActionServer planner;
  planner.SetGameState(&state);
  planner.RestorePendingActions(plan);
  // The planner answers through a callback that fills this in. It is read as soon as edit returns,
  // so the answer has to come during the call.
  core::ActionResponse response;
  try {
    edit(planner, [&](const core::ActionResponse& answer) { response = answer; });
  } catch (const std::out_of_range&) { return RefuseImpossible(); }
  // Copied back just on success, which is what leaves a refused plan unchanged.
  if (response.Success) plan = *planner.GetPendingActions();
  return response;
}

}  // namespace

core::ActionResponse AddToPlan(const core::GameState& state, core::PlayerActions& plan,
                               const core::GameAction& action) {
  return EditPlan(state, plan, [&](auto& planner, auto answer) { planner.SubmitAction(action, answer); });
}

core::ActionResponse DropFromPlan(const core::GameState& state, core::PlayerActions& plan, base::Name pawnId) {
  return EditPlan(state, plan, [&](auto& planner, auto answer) { planner.CancelActionsForPawn(pawnId, answer); });
}

bool IsValid(const core::GameState& state, core::PlayerActions& plan) {
  try {
    return core::ActionValidator().ValidateActions(state, plan).IsValid;
  } catch (const std::out_of_range&) { return false; }
}

}  // namespace server
