#pragma once

#include <string>

namespace engine {
class World;
}

namespace app {

void ShowBoard(engine::World& world, const std::string& stateFile);  // an example without a file
void ShowPawnPanels(engine::World& world, const std::string& which);
void ShowShop(engine::World& world, const std::string& of);
void ShowGallery(engine::World& world);
void ShowWidgets(engine::World& world);
void ShowIntro(engine::World& world, const std::string& of);
void ShowSpells(engine::World& world);
void ShowIdentity(engine::World& world, const std::string& of);
void ShowLanguages(engine::World& world);
void ShowMotion(engine::World& world);
void ShowSounds(engine::World& world);
void ShowTooltips(engine::World& world);

// What stands in the pages' own templates.
void RegisterGalleryPage();
void RegisterLanguagesPage();
void RegisterMotionPage();
void RegisterSoundsPage();
void RegisterTooltipsPage();

}  // namespace app
