#pragma once
// The program's one connection to the game server: made before the first scene, looked after in every frame.

#include "engine/app/options.h"

namespace app {

void StartNetwork(const engine::Options& options);

}  // namespace app
