#pragma once

#include <string>

namespace engine {
class World;
}

namespace app {

void ShowMatchEnd(engine::World& world, const std::string& which);  // over the board, after a recorded match

}  // namespace app
