#include "match/hud/game_hud.h"

#include "engine/objects/world.h"
#include "match/board/board_renderer.h"
#include "match/hud/pawns/pawn_hover.h"
#include "match/hud/pawns/pawn_sheets.h"
#include "match/input/action_arrow_renderer.h"
#include "match/input/player_input_controller.h"
#include "match/orchestration/game_manager.h"

namespace match {

FIELDS_OF(GameHUD, pawnColumns, pawnHover, pawnSheets, enemyOutlineColor, lyeGaiaResurrectSpellId)

void GameHUD::Created() {
  if (!inputController) inputController = world().Find<PlayerInputController>();
  if (!arrowRenderer) arrowRenderer = world().Find<ActionArrowRenderer>();
  if (!boardRenderer) boardRenderer = world().Find<BoardRenderer>();
}

void GameHUD::Enabled() {
  _live = this;
  if (inputController) WhileEnabled(inputController->OnActionsChanged, &GameHUD::RefreshActionPreviewIcons);
}

void GameHUD::Disabled() {
  if (Live() == this) _live = nullptr;
}

void GameHUD::Frame() {
  GameManager* game = GameManager::Instance();
  if (!game || !game->CurrentState()) return;
  if (pawnColumns) pawnColumns->UpdatePastilles(*game, focus);
  if (pawnColumns) pawnColumns->UpdatePastilleSlides(*game, focus);
  if (pawnSheets) pawnSheets->RefreshPawnInfoAfterEvolve();
  if (game->isLiveSpectator) return;
  if (pawnHover) pawnHover->UpdatePastilleHover(*game);
  if (pawnHover) pawnHover->UpdateEnemyMovementPreview(*game);
  if (pawnSheets) pawnSheets->UpdateUpgradeInteractable();
}

GameHUD* HudPanel::Hud() const { return object().InParents<GameHUD>(engine::Inactive::Include); }

}  // namespace match
