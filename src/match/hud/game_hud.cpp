/*
 * Ties the panels of a match together: it notices when a match begins, updates the panels in each
 * frame and passes the moments of a turn on to them. Created looks up the objects it works with
 * and Enabled subscribes to their events. Frame then runs BeginMatch when the game's id has
 * changed, next the part shared by all, and last the part for either a spectator or a player.
 * OnPreTurnResolution and OnTurnResolved stand at the two ends of a turn's playback. Panels may be
 * missing, so each is checked before use. The static queries answer for the HUD in _live.
 */
#include "match/hud/game_hud.h"

#include "engine/objects/world.h"
#include "match/board/board_renderer.h"
#include "match/board/contents/action_preview_icons.h"
#include "match/board/pawns/pawn_animations.h"
#include "match/board/pawns/pawn_highlights.h"
#include "match/hud/end/game_over.h"
#include "match/hud/frame/end_turn_button.h"
#include "match/hud/frame/ready_indicators.h"
#include "match/hud/frame/spectator_view.h"
#include "match/hud/frame/speed_button.h"
#include "match/hud/frame/tower_defence_controls.h"
#include "match/hud/frame/turn_info_bar.h"
#include "match/hud/frame/turn_timer.h"
#include "match/hud/pawns/pawn_hover.h"
#include "match/hud/pawns/pawn_sheets.h"
#include "match/hud/phone/mobile_hud_layout.h"
#include "match/hud/phone/mobile_turn_bar.h"
#include "match/hud/plan/energy_display.h"
#include "match/hud/plan/turn_indicator.h"
#include "match/input/action_arrow_renderer.h"
#include "match/input/player_input_controller.h"
#include "match/orchestration/announcements/turn_announcement_controller.h"
#include "match/orchestration/game_manager.h"

namespace match {

using engine::Part;

FIELDS_OF(GameHUD, turnInfoBar, turnTimer, turnAnnouncement, speedButton, turnIndicator, endTurnButton, readyIndicators,
          energyDisplay, towerDefenceControls, spectatorView, gameOver, pawnColumns, pawnHover, pawnSheets,
          enemyOutlineColor, lyeGaiaResurrectSpellId)

void GameHUD::Created() {
  // What has been set beforehand is kept; the search through the world only fills the gaps.
  if (!inputController) inputController = world().Find<PlayerInputController>();
  if (!arrowRenderer) arrowRenderer = world().Find<ActionArrowRenderer>();
  if (!boardRenderer) boardRenderer = world().Find<BoardRenderer>();
  if (energyDisplay && turnIndicator) energyDisplay->Bind(*turnIndicator);
}

void GameHUD::Enabled() {
  _live = this;
  if (inputController) {
    // A changed plan and a restored one both redraw the preview icons, but only a restored one
    // also renews the pawns' outline here.
    WhileEnabled(inputController->OnActionsChanged, &GameHUD::RefreshActionPreviewIcons);
    WhileEnabled(inputController->OnPlanRestored, &GameHUD::RefreshActionPreviewIcons);
    WhileEnabled(inputController->OnPlanRestored, &GameHUD::UpdatePawnOutline);
    // The callback is stored in the input controller and may be called after the HUD is gone, so
    // it holds a Ref and then answers that nothing is covered.
    inputController->isCovered = [hud = Ref(this)](Vec2 pixel) { return hud && hud->IsPointerOverPastille(pixel); };
  }
  GameManager& game = GameManager::Instance();
  WhileEnabled(game.OnPreTurnResolution, &GameHUD::OnPreTurnResolution);
  WhileEnabled(game.OnTurnResolved, &GameHUD::OnTurnResolved);
  if (arrowRenderer) {
    WhileEnabled(arrowRenderer->OnArrowsShown, &GameHUD::OnArrowsShown);
    WhileEnabled(arrowRenderer->OnArrowsCleared, &GameHUD::OnArrowsCleared);
  }
}

void GameHUD::Started() {
  MobileHudLayout::Install(*this);
  MobileTurnBar::Install(*this);
}

void GameHUD::Disabled() {
  // Only the HUD that is still registered signs off; one enabled later keeps its place.
  if (Live() == this) _live = nullptr;
}

// --- a match begins ---------------------------------------------------------------------------------------------

void GameHUD::BeginMatch(GameManager& game) {
  engine::SetActive(turnInfoBar, !game.Kind().isTowerDefence);
  if (turnInfoBar) turnInfoBar->UpdatePlayerNames();
  // A spectator gets the reduced view in place of the shop, even in a tower defence match against
  // others.
  if (game.IsLiveSpectator()) ApplySpectatorMode();
  else if (towerDefenceControls && game.IsTDMultiplayerMode()) towerDefenceControls->ShowShop();
}

// Takes away what only a player can use or needs. Frame calls UpdateForSpectator from then on, so
// the panels hidden here are not filled by UpdateForPlayer.
void GameHUD::ApplySpectatorMode() {
  engine::SetActive(turnIndicator, false);
  engine::SetActive(endTurnButton, false);
  if (pawnSheets) pawnSheets->ApplySpectatorMode();
  if (towerDefenceControls) towerDefenceControls->HideShop();
  if (readyIndicators) readyIndicators->HideMarks();
}

// TurnInfoBar::Refresh calls this whenever it has selected its halves. The panels that draw into
// them have to be pointed at the new ones, and the names written again, since the new labels may
// never have had them.
void GameHUD::BindTurnInfoBar(TurnInfoBar& bar) {
  if (readyIndicators) readyIndicators->Bind(bar);
  bar.UpdatePlayerNames();
  if (energyDisplay) energyDisplay->Bind(bar);
  if (speedButton) speedButton->Bind(bar);
}

void GameHUD::ConfigureTurnIndicator(GameManager& game) {
  // The header's pills are bound again only if the indicator reports through its result that it
  // was configured; otherwise the present binding stays.
  if (turnIndicator && turnIndicator->ConfigureTurnIndicatorForPuzzle(game) && readyIndicators)
    readyIndicators->BindHeader(turnIndicator->HeaderPills());
}

// --- each frame -------------------------------------------------------------------------------------------------

void GameHUD::Frame() {
  GameManager& game = GameManager::Instance();
  // The methods called below dereference the state without a check of their own, so nothing may
  // run before there is one.
  if (!game.CurrentState()) return;
  // The new id is stored before the comparison, so BeginMatch runs once for each change, also when
  // another match follows under the same HUD.
  if (Name gameId = game.CurrentState()->GameId; std::exchange(_gameId, gameId) != gameId) BeginMatch(game);
  UpdateForAll(game);
  if (game.IsLiveSpectator()) UpdateForSpectator(game);
  else UpdateForPlayer(game);
}

void GameHUD::UpdateForAll(GameManager& game) {
  if (turnIndicator) turnIndicator->MarkEditedRow(game);
  if (gameOver) gameOver->TrackTDLevelStart(game);
  // OnTurnResolved calls this as well, so it has to bear being called repeatedly within one turn.
  ConfigureTurnIndicator(game);
  if (turnIndicator) turnIndicator->UpdateMobileTurnIndicatorVisibility();
  if (speedButton) speedButton->InitSpeedButton(game);
  if (towerDefenceControls) towerDefenceControls->Update(game);
  UpdateEnergy();
  if (pawnColumns) {
    // Both calls get the same focus, in which OnArrowsShown and OnArrowsCleared keep the
    // highlighted pawn.
    pawnColumns->UpdatePastilles(game, focus);
    pawnColumns->UpdatePastilleSlides(game, focus);
  }
  if (pawnSheets) pawnSheets->RefreshPawnInfoAfterEvolve();
}

void GameHUD::UpdateForSpectator(GameManager& game) {
  if (spectatorView) spectatorView->Update(game);
  if (turnTimer) turnTimer->UpdateSpectatorTimer(game);
}

void GameHUD::UpdateForPlayer(GameManager& game) {
  if (readyIndicators) {
    readyIndicators->UpdateActionCounters(game);
    readyIndicators->UpdateReadyIndicators(game);
  }
  if (endTurnButton) {
    // The ready indicators were updated just above, so the fill goes by this frame's answer on the
    // opponent. Without that panel the opponent counts as not ready.
    endTurnButton->UpdateEndTurnFill(game, readyIndicators && readyIndicators->IsOpponentReady());
    endTurnButton->UpdateSubmitButton(game);
  }
  if (turnIndicator) {
    // The rows can be changed only while the plan is still open: not after it has been submitted
    // and not while a turn is played.
    bool canChange = !game.IsResolving && !game.TurnSubmitted;
    turnIndicator->FillTurnIndicatorRows(game.PendingActions(), *game.CurrentState(), canChange);
    turnIndicator->UpdateIndicatorRowHover(game);
  }
  if (pawnHover) {
    pawnHover->UpdatePastilleHover(game);
    pawnHover->UpdateEnemyMovementPreview(game);
  }
  if (pawnSheets) pawnSheets->UpdateUpgradeInteractable();
  if (turnTimer) turnTimer->UpdateTimer(game);
}

// --- the moments of a turn --------------------------------------------------------------------------------------

void GameHUD::OnPreTurnResolution(const GameState& preState) {
  const GameManager& game = GameManager::Instance();
  if (turnAnnouncement) turnAnnouncement->ShowResolution();
  if (towerDefenceControls) towerDefenceControls->BeginResolution(game);
  // The energy is captured from the state before the turn; OnTurnResolved has the breakdown built
  // once the turn is over.
  if (energyDisplay) energyDisplay->CaptureEnergyTurnStart(game, preState);
}

void GameHUD::OnTurnResolved() {
  GameManager& game = GameManager::Instance();
  UpdateEnergy();  // who watches and is behind has no frame between two turns
  if (endTurnButton) endTurnButton->BeginTurn();
  if (energyDisplay) energyDisplay->BuildEnergyBreakdown(game);
  if (turnAnnouncement) turnAnnouncement->ShowPreparation();
  if (boardRenderer) boardRenderer->animations().PlaySpecialAnimations();
  if (towerDefenceControls) towerDefenceControls->HideSkip();
  if (readyIndicators) readyIndicators->BeginTurn(game);
  // The timer gets the state that the turn has led to, so a duration that changed with it counts
  // from this turn on.
  if (turnTimer) turnTimer->BeginTurn(game.CurrentState());
  // The outline and the icons of the turn just played go first. RefreshActionPreviewIcons comes at
  // the very end, so that this clearing cannot remove what it draws for the new turn.
  if (boardRenderer) {
    boardRenderer->highlights().ClearPawnOutline();
    boardRenderer->icons().ClearAllActionPreviewIcons();
  }
  if (towerDefenceControls) towerDefenceControls->ShowTDEnemySpellIcons();
  // The names carry the tournament score as a suffix, which may differ after a turn.
  if (turnInfoBar) turnInfoBar->UpdatePlayerNames();
  ConfigureTurnIndicator(game);
  RefreshActionPreviewIcons();
}

// --- arrows -----------------------------------------------------------------------------------------------------

bool GameHUD::ShowsAllArrows() const { return arrowRenderer && arrowRenderer->ShowAllArrowsEnabled(); }

void GameHUD::ToggleShowAllArrows() {
  if (!arrowRenderer) return;
  // The renderer holds the setting and ShowsAllArrows reads it back, so there is no second copy
  // here that could disagree.
  arrowRenderer->SetShowAllArrows(!ShowsAllArrows());
  RefreshActionPreviewIcons();
}

void GameHUD::OnArrowsShown(Name pawnId) {
  if (!boardRenderer) return;
  // Going from one pawn to another dims the first before the second lights up. The same pawn shown
  // again is not dimmed, and with no pawn before there is nothing to dim.
  if (Name before = std::exchange(focus.highlightedPawnId, pawnId); before && before != pawnId)
    boardRenderer->plans().DimPawnIndicators(before);
  boardRenderer->plans().HighlightPawnIndicators(pawnId);
}

void GameHUD::OnArrowsCleared() {
  if (boardRenderer) boardRenderer->plans().DimAllIndicators();
  // The focus is emptied even without a board, so the pawn columns do not go on treating a pawn as
  // highlighted.
  focus.highlightedPawnId = {};
}

// --- for others -------------------------------------------------------------------------------------------------

Object* GameHUD::SubmitTurnRect() const {
  // This and the getters below give null, or an empty name, when their panel is missing; callers
  // have to expect that.
  return endTurnButton ? Part(endTurnButton->submitTurnButton).Get() : nullptr;
}

Object* GameHUD::EnergyRect() const { return energyDisplay ? energyDisplay->EnergyRect() : nullptr; }
Object* GameHUD::TurnIndicatorPanel() const { return Part(turnIndicator).Get(); }
Object* GameHUD::TurnRowsParent() const { return turnIndicator ? turnIndicator->infoMoveParent.Get() : nullptr; }
Name GameHUD::TurnRowPawnId(int row) const { return turnIndicator ? turnIndicator->TurnRowPawnId(row) : Name(); }

Object* GameHUD::ActionRowCancelRect(Name pawnId) const {
  return turnIndicator ? turnIndicator->ActionRowCancelRect(pawnId) : nullptr;
}

// Both questions can be asked at any time: without a live HUD or an end screen the answer is
// false.
bool GameHUD::EndScreenPending() { return Live() && Live()->gameOver && Live()->gameOver->IsPending(); }
bool GameHUD::EndScreenShown() { return Live() && Live()->gameOver && Live()->gameOver->IsShown(); }

void GameHUD::UpdateEnergy() {
  if (energyDisplay) energyDisplay->UpdateEnergy();
}

void GameHUD::SetCasterReady(bool blue, bool red) {
  // Without a spectator view the caster's calls have no effect.
  if (spectatorView) spectatorView->SetCasterReady(blue, red);
}

void GameHUD::ShowCasterTurnPanels(bool visible, std::span<const core::GameAction> blue,
                                   std::span<const core::GameAction> red) {
  if (spectatorView) spectatorView->ShowCasterTurnPanels(visible, blue, red);
}

// Inactive parents are searched too, so a panel finds its HUD even while that is hidden.
GameHUD* HudPanel::Hud() const { return object().InParents<GameHUD>(engine::Inactive::Include); }
// Null means either that the panel stands under no HUD or that the HUD has no input controller;
// TurnTimer::SecondsLeft treats both alike.
PlayerInputController* HudPanel::Input() const { return Hud() ? Hud()->inputController.Get() : nullptr; }

}  // namespace match
