/*
 * Declares the bench that opens the champion collection at a given place.
 */
#pragma once

#include <string>

namespace engine {
class World;
}

namespace app {

void ShowCollection(engine::World& world, const std::string& of);

}  // namespace app
