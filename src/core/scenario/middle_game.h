#pragma once
// An ordinary position in the middle of a match, with full plans of both sides: what the speed of the rules is
// measured on.

#include <vector>

#include "core/model/action.h"
#include "core/model/game_state.h"

namespace core {

struct MiddleGame {
  GameState state;
  std::vector<PlayerActions> plans;
};
MiddleGame MakeMiddleGame();

// Turns a second on one core, resolved as a search does it: nobody reads events.
double MeasureTurnsPerSecond(double seconds);

}  // namespace core
