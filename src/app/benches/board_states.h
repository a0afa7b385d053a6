#pragma once
// States to look at and to measure with.

#include "core/model/game_state.h"

namespace app {

core::GameState BoardExample();      // two sides in the middle of a match
core::GameState FullBoard();         // four players with all their pawns, each with effects

}  // namespace app
