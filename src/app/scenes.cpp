/*
 * Gives the engine each scene's name together with the path of its asset; the order of the calls
 * is the order in which the scenes are added.
 */
#include "engine/objects/scenes.h"

#include "app/quenvale.h"
#include "engine/assets/template.h"

namespace app {

void AddScenes(engine::Scenes& scenes) {
  engine::AddScene(scenes, "Logo", "scenes/logo");  // it leads to the one behind it
  engine::AddScene(scenes, "SceneConnection", "scenes/connection");
  engine::AddScene(scenes, "MainMenu", "scenes/main_menu");
  engine::AddScene(scenes, "Game", "scenes/game");
  engine::AddScene(scenes, "TrailerStudio", "scenes/trailer_studio");
  engine::AddScene(scenes, "SmallGame", "scenes/small_game");
}

}  // namespace app
