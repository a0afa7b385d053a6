#include "match/hud/game_hud.h"

#include "engine/objects/world.h"
#include "match/board/board_renderer.h"
#include "match/input/action_arrow_renderer.h"
#include "match/input/player_input_controller.h"

namespace match {

std::span<const base::Field> GameHUD::DescribedFields() { return {}; }

void GameHUD::Created() {
  if (!inputController) inputController = world().Find<PlayerInputController>();
  if (!arrowRenderer) arrowRenderer = world().Find<ActionArrowRenderer>();
  if (!boardRenderer) boardRenderer = world().Find<BoardRenderer>();
}

void GameHUD::Enabled() { _live = this; }

void GameHUD::Disabled() {
  if (Live() == this) _live = nullptr;
}

GameHUD* HudPanel::Hud() const { return object().InParents<GameHUD>(engine::Inactive::Include); }

}  // namespace match
