/*
 * Declares the bench that shows achievements in the named state.
 */
#pragma once

#include <string>

namespace engine {
class World;
}

namespace app {

void ShowAchievements(engine::World& world, const std::string& state);

}  // namespace app
