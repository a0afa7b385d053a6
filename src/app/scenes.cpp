#include "engine/objects/scenes.h"

#include "app/quenvale.h"
#include "engine/assets/template.h"

namespace app {

void AddScenes(engine::Scenes& scenes) {
  engine::AddScene(scenes, "Game", "scenes/game");  // first, as long as no menu leads to it
  engine::AddScene(scenes, "Logo", "scenes/logo");
  engine::AddScene(scenes, "SceneConnection", "scenes/connection");
}

}  // namespace app
