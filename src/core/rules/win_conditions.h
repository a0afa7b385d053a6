#pragma once

#include "core/model/game_state.h"

namespace core {

// Forgets what the turn has decided. Some matches go on though a king has fallen: puzzles, towers and filmed scenes say
// themselves when they end.
void GoOnUndecided(GameState& state);

}  // namespace core
