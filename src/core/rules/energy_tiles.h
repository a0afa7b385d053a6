#pragma once

#include "core/model/game_state.h"

namespace core {

// Shows on every energy tile what it holds, as an orb to be collected. For matches that no server runs.
void SpawnEnergyPickups(GameState& state);

}  // namespace core
