/*
 * Declares how to open the menu with one piece of news shown.
 */
#pragma once

#include <string>

namespace engine {
class World;
}

namespace app {

void ShowNewsItem(engine::World& world, const std::string& itemId);

}  // namespace app
