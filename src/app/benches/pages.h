#pragma once

namespace engine {
class World;
}

namespace app {

void ShowWidgets(engine::World& world);

}  // namespace app
