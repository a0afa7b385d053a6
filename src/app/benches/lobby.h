#pragma once

#include <string>

namespace engine {
class World;
}

namespace app {

void ShowLobby(engine::World& world, const std::string& of);
void ShowDraft(engine::World& world, const std::string& of);

}  // namespace app
