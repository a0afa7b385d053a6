/*
 * Keeps the plans of one cast game by turn, in order of arrival, and makes visible those that had
 * come by a given time. Add must be given times that don't go backwards, since Reveal stops at the
 * first one that is too late.
 */
#include "features/tournaments/caster_plans.h"

#include <algorithm>

namespace features {

void CasterPlans::Add(const net::CasterActionsInfo& info, double now) {
  if (info.gameId != _plansGameId) *this = {};
  _plansGameId = info.gameId;
  _plansByTurn[info.turnNumber].push_back({now, info});
}

void CasterPlans::DropBefore(int turn) { _plansByTurn.erase(_plansByTurn.begin(), _plansByTurn.lower_bound(turn)); }

int CasterPlans::Reveal(int turn, double until) {
  auto found = _plansByTurn.find(turn);
  std::span<const TimedPlan> plans;
  if (found != _plansByTurn.end()) plans = found->second;
  plans = {plans.begin(), std::ranges::find_if(plans, [until](const TimedPlan& plan) { return plan.At > until; })};
  int count = static_cast<int>(plans.size());
  if (_revealed == std::pair(turn, count)) return count;

  _revealed = {turn, count};
  _visible.clear();
  for (const TimedPlan& plan : plans) {
    net::CasterActionsInfo& shown = _visible[plan.Info.playerId];
    std::optional<bool> ready = plan.Info.ready ? plan.Info.ready : shown.ready;
    shown = plan.Info;
    // Restored after the copy, which would otherwise wipe a readiness told earlier.
    shown.ready = ready;
  }
  return count;
}

void CasterPlans::Conceal() {
  _visible.clear();
  _revealed = {-1, -1};
}

}  // namespace features
