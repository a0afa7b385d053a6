/*
 * Declares the tournaments' entry; the string holds plan and state.
 */
#pragma once

#include <string>

namespace engine {
class World;
}

namespace app {

void ShowTournaments(engine::World& world, const std::string& of);

}  // namespace app
