#pragma once
// What duels and tower defence have in common when players plan. Nothing that clients send is trusted.

#include "core/planning/local_action_server.h"
#include "core/rules/reasons.h"

namespace server {

inline core::ActionResponse RefuseLate() { return core::ActionResponse::Fail(core::reasons::TurnPlayed); }
inline core::ActionResponse RefuseImpossible() { return core::ActionResponse::Fail(core::reasons::Impossible); }

// The plan stays as it is on a refusal.
core::ActionResponse AddToPlan(const core::GameState& state, core::PlayerActions& plan, const core::GameAction& action);
core::ActionResponse DropFromPlan(const core::GameState& state, core::PlayerActions& plan, base::Name pawnId);
bool IsValid(const core::GameState& state, core::PlayerActions& plan);

}  // namespace server
