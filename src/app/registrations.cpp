/*
 * Makes the types and pages of every layer known, from the engine up through interface, match,
 * menu and features to the benches' pages, once in a process.
 */
#include "app/benches/pages.h"
#include "app/quenvale.h"
#include "engine/assets/template.h"
#include "engine/graphics/atlas.h"
#include "engine/graphics/graphics_setup.h"
#include "engine/skeleton/skeleton_asset.h"
#include "engine/sound/audio_clip.h"
#include "engine/ui/ui_setup.h"
#include "features/features_setup.h"
#include "match/match_setup.h"
#include "menu/menu_setup.h"
#include "ui/ui_setup.h"

namespace app {

void RegisterAll() {
  static bool isDone = false;  // tests start the program more than once
  // The exchange sets the flag and yields its old value: the first call gets false and registers,
  // the second gets true and leaves.
  if (std::exchange(isDone, true)) return;
  engine::RegisterTemplates();
  engine::RegisterGraphics();
  engine::RegisterInterface();
  engine::RegisterSkeletons();
  engine::RegisterSounds();
  engine::ProvideAtlases();
  ui::RegisterUi();
  match::RegisterMatch();
  menu::RegisterMenu();
  features::RegisterFeatures();
  RegisterGalleryPage();
  RegisterLanguagesPage();
  RegisterMotionPage();
  RegisterSoundsPage();
  RegisterTooltipsPage();
}

}  // namespace app
