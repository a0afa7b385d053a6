#pragma once

#include <string>
#include <vector>

#include "engine/app/game.h"
#include "engine/app/options.h"

namespace app {

// All that the engine has to know to run this game.
const engine::Game& Quenvale();

void RegisterAll();                          // registrations.cpp: whatever stands in authored files
void AddScenes(engine::Scenes& scenes);      // scenes.cpp: in their order
std::span<const engine::Bench> Benches();    // benches.cpp

// Shows one screen after the other, as phones and tablets do or as desktops, and measures what stands there.
std::vector<std::string> LintScreens();
// The one that stands there: with all that may float over it, and in all languages.
std::vector<std::string> LintScreen(engine::World& world);
// Pawns, boats, mascots and words that a panel of the same screen covers in part.
std::vector<std::string> LintHidden(engine::World& world);

// The program's one connection to the game server: made before the first scene, looked after in every frame.
void StartNetwork(const engine::Options& options);

}  // namespace app
