/*
 * Runs the tower defence parts of the HUD: skipping the turn being played, opening the shop for
 * units to send, and icons over enemies for the spells they may cast. Clicks are handed on to the
 * speed object or to the shop, which is looked up at each use. Update keeps the send button
 * current and draws the icons once; a restored plan draws them again. Pawns with icons are listed
 * in the HUD's shared focus, from which the next drawing clears them.
 */
#include "match/hud/frame/tower_defence_controls.h"

#include <algorithm>

#include "content/catalogues.h"
#include "core/model/multiboard_state.h"
#include "engine/objects/world.h"
#include "match/board/board_renderer.h"
#include "match/board/contents/action_preview_icons.h"
#include "match/hud/pawns/pawn_highlighting.h"
#include "match/hud/tower_defence/td_shop_panel.h"
#include "match/input/player_input_controller.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/tower_defence/tower_defence_flow.h"
#include "match/orchestration/tower_defence/versus_flow.h"
#include "match/orchestration/turns/resolution_speed.h"
#include "ui/loc/loc.h"
#include "ui/sound/ui_sfx.h"

namespace match {
namespace {

std::vector<ActionIconInfo> SpellsThatThreaten(const Pawn& enemy) {
  using enum StatusEffectType;
  // One of these effects is enough to leave the enemy without icons.
  for (StatusEffectType hindrance : {Silence, Freeze, Stun, KamikazeCountdown, BoomCountdown})
    if (enemy.HasEffect(hindrance)) return {};
  std::vector<ActionIconInfo> icons;
  for (const core::Spell& spell : enemy.AvailableSpells()) {
    // Passive spells are skipped, and so are those without a catalogue entry or an icon.
    const content::SpellSO* known = spell.IsPassive ? nullptr : content::Get().pawns.GetSpellSOById(spell.Id);
    if (known && known->icon) icons.push_back(PreviewIconOf(*known));
  }
  return icons;
}

}  // namespace

void TowerDefenceControls::Enabled() {
  if (skipResolutionButton) WhileEnabled(skipResolutionButton->clicked, &TowerDefenceControls::OnSkipResolution);
  if (buttonSendUnits) WhileEnabled(buttonSendUnits->clicked, &TowerDefenceControls::OnButtonSendUnitsClicked);
  WhileEnabled(GameManager::Instance().towerDefense().OnTDLevelIntroComplete,
               &TowerDefenceControls::RefreshTDEnemySpellIcons);
  if (Input()) WhileEnabled(Input()->OnPlanRestored, &TowerDefenceControls::ShowTDEnemySpellIcons);
  // The skip button stays out of sight until BeginResolution brings it.
  HideSkip();
}

void TowerDefenceControls::Update(GameManager& game) {
  bool sends = game.IsTDMultiplayerMode() && !game.IsLiveSpectator();
  engine::SetActive(buttonSendUnits, sends);
  if (sends) UpdateSendUnitsButton(game);
  // The exchange comes second, so the flag is not used up before the match is known to be tower
  // defence.
  if (game.Kind().isTowerDefence && !std::exchange(_tdEnemyIconsInitialized, true)) ShowTDEnemySpellIcons();
}

void TowerDefenceControls::BeginResolution(const GameManager& game) {
  if (game.IsTowerDefenseMode()) engine::SetActive(skipResolutionButton, true);
  if (game.IsTDMultiplayerMode()) HideShop();
}

void TowerDefenceControls::OnSkipResolution() {
  ui::UiSfx::Replace(&ui::Sounds::skipResolution);
  GameManager::Instance().speed().SkipResolution();
  // Hidden straight after the click, so one resolution is not skipped twice.
  HideSkip();
}

// --- sending enemies --------------------------------------------------------------------------------------------

TDShopPanel* TowerDefenceControls::Shop() const { return world().Find<TDShopPanel>(engine::Inactive::Include); }

void TowerDefenceControls::ShowShop() {
  if (TDShopPanel* shop = Shop()) shop->Show();
}

void TowerDefenceControls::HideShop() {
  if (TDShopPanel* shop = Shop()) shop->Hide();
}

void TowerDefenceControls::OnButtonSendUnitsClicked() {
  TDShopPanel* shop = Shop();
  if (!shop) return;
  // Asked before Toggle, which changes whether the shop is open: a selected pawn is let go on
  // opening, not on closing.
  if (!shop->IsOpen() && Input() && Input()->SelectedPawn()) Input()->DeselectCurrentPawn();
  shop->Toggle();
}

void TowerDefenceControls::UpdateSendUnitsButton(GameManager& game) {
  int planned = TDShopPanel::GetCurrentSendCount();
  const core::MultiboardGameState* boards = game.versus().boards().Known();
  // Until boards with players are known the label counts against 4.
  int allowed = boards && !boards->Players.empty() ? boards->MaxSendsPerTurn() : 4;
  // Written only when a number or the language has changed, though this runs at each update.
  if (_sends.Take({planned, allowed}))
    engine::SetText(buttonSendUnitsText, ui::Loc::T("code.gamehud.envoyer_des_unites_0_1", planned, allowed));
}

// --- the enemies' spells ----------------------------------------------------------------------------------------

void TowerDefenceControls::ShowTDEnemySpellIcons() {
  BoardRenderer* board = Hud()->boardRenderer.Get();
  std::vector<Name>& shown = Hud()->focus.tdEnemyPreviewPawnIds;
  // The exchange empties the shared list first, so no old entries remain even if the method
  // returns early below.
  for (Name pawnId : std::exchange(shown, {}))
    if (board) board->icons().ClearActionPreviewIcons(pawnId);
  const GameManager& game = GameManager::Instance();
  if (!board || !game.CurrentState() || !game.Kind().isTowerDefence) return;
  for (const Pawn& pawn : game.CurrentState()->LivingPawns()) {
    // The defender's own pawns get no icons.
    if (pawn.PlayerId == game.DefenderId()) continue;
    std::vector<ActionIconInfo> icons = SpellsThatThreaten(pawn);
    if (icons.empty()) continue;
    board->icons().ShowActionPreviewIcons(pawn.Id, icons);
    // Lists only pawns that were given icons, which are the ones to clear next time.
    shown.push_back(pawn.Id);
  }
}

}  // namespace match
