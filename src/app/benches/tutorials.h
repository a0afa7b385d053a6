/*
 * Declares the entries for tutorials and training, which share one signature.
 */
#pragma once

#include <string>

namespace engine {
class World;
}

namespace app {

void ShowTutorial(engine::World& world, const std::string& state);
void ShowTraining(engine::World& world, const std::string& state);

}  // namespace app
