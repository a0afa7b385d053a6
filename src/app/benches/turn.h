#pragma once

#include <string>

namespace engine {
class World;
}

namespace app {

// Plays a turn over and over: a file, or the demonstration of a spell, "narkuss banana".
void ShowTurn(engine::World& world, const std::string& of);

}  // namespace app
