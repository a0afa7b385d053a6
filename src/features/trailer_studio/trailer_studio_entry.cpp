/*
 * Opens the studio, from the menu by holding three keys or through Launch directly. Launch chooses
 * the trailer mode before it loads the scene, because the director dresses a loaded scene only in
 * that mode.
 */
#include "features/trailer_studio/trailer_studio_entry.h"

#include "base/log.h"
#include "base/text.h"
#include "engine/objects/world.h"
#include "engine/ui/devices.h"
#include "features/trailer_studio/trailer_studio_ui.h"
#include "match/orchestration/game_manager.h"
#include "menu/shell/debug_cheat_keys.h"

namespace features {

// No start-up of the scene answers to that mode: it opens without a match and waits.
void TrailerStudioBoot::Launch(std::string_view gameSceneName, std::string_view startupPreset) {
  match::GameManager::Instance().LeaveMatch();  // a draft may have begun
  match::GameManager::Instance().Choose(match::GameMode::Trailer);
  // The studio outlives scenes, so a later launch keeps its director and Config, and startupPreset
  // counts only the first time. A preset that cannot be loaded gives a default configuration.
  if (!TrailerStudioDirector::Instance()) {
    Object& studio = engine::World::Current().Create("~TrailerStudio");
    auto& director = studio.Add<TrailerStudioDirector>();
    studio.Add<TrailerStudioUI>();
    if (!base::Trim(startupPreset).empty())
      director.Config = TrailerConfig::Load(startupPreset).value_or(TrailerConfig());
  }
  if (auto* panel = engine::World::Current().Find<TrailerStudioUI>()) panel->Show();
  engine::LoadScene(gameSceneName);
}

void TrailerStudioHotkey::Frame() {
  using engine::Input, engine::Key, engine::Press;
  const Press keys[] = {Input()[Key::T], Input()[Key::G], Input()[Key::S]};
  auto held = std::ranges::count(keys, true, &Press::isHeld);
  if (held == 0) _armed = true;
  if (!_armed || held < std::ssize(keys) || std::ranges::none_of(keys, &Press::wentDown)) return;
  // Spent before the scene is checked, so a chord in the wrong place counts too. All three keys
  // must be released before the next one.
  _armed = false;
  if (engine::ActiveScene() != "MainMenu" || menu::DebugCheatKeys::IsTypingInTextField()) return;
  base::LogWarning("[TrailerStudio] T + G + S : lancement du Trailer Studio depuis le menu");
  TrailerStudioBoot::Launch("Game", "");
}

}  // namespace features
