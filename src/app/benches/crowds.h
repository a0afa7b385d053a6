/*
 * Declares one bench's entry point and only forward-declares the world, so includers need no
 * engine header.
 */
#pragma once

#include <string>

namespace engine {
class World;
}

namespace app {

void ShowCrowds(engine::World& world, const std::string& of);

}  // namespace app
