#pragma once
// A turn to be played again: for tests and for looking at it.
//
//   {"State": GameState, "Plans": [PlayerActions, ...], "Result": TurnResult}
//
// Without a result the rules make one of the plans.

#include "core/model/action.h"
#include "core/model/turn_result.h"
#include "core/preview/spell_preview_scenario.h"

namespace match {

struct RecordedTurn {
  core::GameState State;
  std::vector<core::PlayerActions> Plans;
  std::optional<core::TurnResult> Result;
  FIELDS(RecordedTurn, State, Plans, Result)

  void Resolve();  // if it has no result
};

RecordedTurn ReadTurn(const std::string& file);  // throws a std::runtime_error that names the fault
std::vector<RecordedTurn> TurnsOf(const core::SpellPreviewScenario& demonstration);

}  // namespace match
