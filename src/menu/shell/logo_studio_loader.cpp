/*
 * Once started, waits for the delay, then loads the scene whose index follows the active one's in
 * the world's list.
 */
#include "menu/shell/logo_studio_loader.h"

#include "engine/objects/world.h"
#include "ui/widgets/scene_transition.h"

namespace menu {

void LogoStudioLoader::Started() {
  Start(engine::After(delay, [this] {
    std::vector<std::string> scenes = world().scenes().Names();
    ui::SceneTransition::Load(std::ranges::find(scenes, world().scenes().Active()) - scenes.begin() + 1);
  }));
}

}  // namespace menu
