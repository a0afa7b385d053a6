#pragma once
// A board as scenarios write it, to ask questions about, with the plans that stand below it.

#include "base/text.h"
#include "core/scenario/scenario.h"

struct Setup {
  explicit Setup(const std::string& text) : run(core::ReadScenarios("===\n" + text).at(0)) {}

  const core::GameState& State() const { return run.State(); }
  const core::Pawn& Pawn(char letter) const { return State().RequirePawn(run.Notation().PawnOf(letter)); }
  core::PlayerActions PlanOf(base::Name playerId) const {
    for (const core::PlayerActions& plan : run.Plans())
      if (plan.PlayerId == playerId) return plan;
    return {playerId, {}};
  }
  std::string Write(const std::vector<core::GameAction>& actions) const {
    return base::Join(actions, "; ", [this](const core::GameAction& action) { return run.Notation().Write(action); });
  }

  core::ScenarioRun run;
};
