/*
 * Declares the call that shows signing in; World is only forward-declared.
 */
#pragma once

#include <string>

namespace engine {
class World;
}

namespace app {

void ShowSignIn(engine::World& world, const std::string& page);

}  // namespace app
