#pragma once

#include "engine/app/game.h"

namespace app {

// All that the engine has to know to run this game.
const engine::Game& Quenvale();

void RegisterAll();                          // registrations.cpp: whatever stands in authored files
void AddScenes(engine::Scenes& scenes);      // scenes.cpp: in their order
std::span<const engine::Bench> Benches();    // benches.cpp

}  // namespace app
