#pragma once
// Switches for those who make the game. A scene may give them buttons.

#include "engine/ui/button.h"
#include "match/hud/game_hud.h"

namespace match {

class DeveloperToggles : public HudPanel {
 public:
  Ref<engine::Button> debugMirrorToggle, debugDisableAIToggle;
  FIELDS(DeveloperToggles, (debugMirrorToggle, engine::MayMiss), (debugDisableAIToggle, engine::MayMiss))

  void ToggleMirrorDebug();  // plays the other side
  void ToggleDisableAI();

  void Enabled() override;
};

}  // namespace match
