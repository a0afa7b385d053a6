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

void ShowLadder(engine::World& world, const std::string& state);

}  // namespace app
