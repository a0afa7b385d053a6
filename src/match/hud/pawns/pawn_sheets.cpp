/*
 * Switches between the king's revival sheet, a champion's sheet with its spells, and none, as the
 * input controller reports selections. OnPawnSelected writes the focus, opens the fitting sheet
 * and then renews outline, orbs and icons; OnPawnDeselected takes all of that back. The tile
 * choices and cancel buttons are wired in Enabled to call the input controller, which also remains
 * the one source for who is selected. Between selections, RefreshKing, RefreshPawnInfoAfterEvolve
 * and UpdateUpgradeInteractable keep an open sheet up to date.
 */
#include "match/hud/pawns/pawn_sheets.h"

#include <algorithm>

#include "engine/objects/world.h"
#include "match/board/board_renderer.h"
#include "match/board/contents/energy_orbs.h"
#include "match/hud/pawns/champions.h"
#include "match/hud/pawns/pawn_highlighting.h"
#include "match/hud/tower_defence/td_shop_panel.h"
#include "match/input/player_input_controller.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/planning/turn_planning.h"
#include "ui/loc/loc.h"
#include "ui/tooltip/tooltip_manager.h"

namespace match {
namespace {

// The sheets have room for five. In puzzles with more of them the fallen come first.
std::vector<Pawn> ChampionsOf(Name playerId, Name but = {}) {
  // These are copies, so the panels that receive them do not point into the game state.
  std::vector<Pawn> champions;
  for (const Pawn& pawn : GameManager::Instance().CurrentState()->Pawns)
    if (IsChampionOf(pawn, playerId) && pawn.Id != but) champions.push_back(pawn);
  // False sorts before true, which puts the fallen first, and the stable sort keeps the order
  // within both halves. With five or fewer the order of the state is left alone.
  if (champions.size() > 5) std::ranges::stable_sort(champions, {}, &Pawn::IsAlive);
  return champions;
}

// A revival that this king has planned can be changed for another one, so its price counts as free.
int EnergyForRevivals(const Pawn& king, Name ownerId) {
  GameManager& game = GameManager::Instance();
  const core::Player* owner = game.CurrentState()->GetPlayer(ownerId);
  auto isOwnRevival = [&king](const core::GameAction& action) {
    return action.Type == core::ActionType::Resurrect && action.PawnId == king.Id;
  };
  // With 5 energy and 3 reserved, 2 of them for this king's own revival, 4 are available. For a
  // live spectator nothing is deducted, as the plans are not those of the player watched.
  return (owner ? owner->Energy : 0) - (game.isLiveSpectator ? 0 : game.planning().GetReservedEnergy(isOwnRevival));
}

}  // namespace

FIELDS_OF(PawnSheets, infoPawnPanel, panelSpell, kingRevivePanel, lyeGaiaSpell3Panel, kingEffectStrip,
          cancelActionButton, cancelButtonRoi)

void PawnSheets::Enabled() {
  Ref<PlayerInputController> input = Input();
  // Without an input controller nothing is subscribed, so handlers such as RefreshKing can use
  // Input() without a test.
  if (!input) return;
  WhileEnabled(input->OnPawnSelected, &PawnSheets::OnPawnSelected);
  WhileEnabled(input->OnPawnDeselected, &PawnSheets::OnPawnDeselected);
  WhileEnabled(input->OnReviveTileConfirmed, &PawnSheets::OnReviveTileConfirmed);
  WhileEnabled(input->OnActionsChanged, &PawnSheets::RefreshKing);
  auto chooseTile = [input](const Pawn& fallen) { input->EnterReviveTileTargeting(fallen); };
  if (kingRevivePanel) WhileEnabled(kingRevivePanel->OnRevivePawnSelected, chooseTile);
  if (lyeGaiaSpell3Panel) WhileEnabled(lyeGaiaSpell3Panel->OnRevivePawnSelected, chooseTile);
  if (cancelActionButton) WhileEnabled(cancelActionButton->clicked, [input] { input->HandleCancel(); });
  if (cancelButtonRoi) WhileEnabled(cancelButtonRoi->clicked, [input] { input->DeselectCurrentPawn(); });
  // Texts are fetched when a sheet is filled, so selecting the same pawn again puts them in the
  // new language.
  WhileEnabled(ui::LocalizationManager::OnLanguageChanged, [this] {
    if (const Pawn* pawn = SelectedPawn()) OnPawnSelected(*pawn);
  });
}

void PawnSheets::Started() {
  // A pawn may have been selected before this runs; its sheet must not be hidden again.
  if (SelectedPawn()) return;
  HidePawnInfo();
  HideSpells();
}

const Pawn* PawnSheets::SelectedPawn() const {
  const GameHUD* hud = Hud();
  return hud && hud->inputController ? hud->inputController->SelectedPawn() : nullptr;
}

// --- selection --------------------------------------------------------------------------------------------------

void PawnSheets::OnPawnSelected(const Pawn& pawn) {
  GameHUD& hud = *Hud();
  // Must come first: the outline and the preview icons below are worked out from the focus.
  hud.focus.selectedPawnId = pawn.Id;
  if (auto* shop = world().Find<TDShopPanel>()) shop->Hide();
  // A king is shown like a champion if there is no revival panel; ShowKing relies on the panel
  // being there.
  if (pawn.IsKing && kingRevivePanel) ShowKing(pawn);
  else ShowChampion(pawn);
  hud.UpdatePawnOutline();
  if (hud.boardRenderer) hud.boardRenderer->orbs().UpdateOrbValuesForPawn(&pawn);
  hud.RefreshActionPreviewIcons();
}

void PawnSheets::OnPawnDeselected() {
  GameHUD& hud = *Hud();
  hud.focus.selectedPawnId = {};
  HidePawnInfo();
  HideSpells();
  if (kingRevivePanel) kingRevivePanel->Close();
  if (kingEffectStrip) kingEffectStrip->Clear();
  hud.UpdatePawnOutline();
  if (!hud.boardRenderer) return;
  hud.boardRenderer->orbs().UpdateOrbValuesForPawn(nullptr);
  // Clears rather than refreshes, so that icons go even where a refresh would show those of all
  // pawns. The enemy previews named in the focus stay.
  ClearActionPreviewIcons(*hud.boardRenderer, hud.focus);
}

void PawnSheets::OnReviveTileConfirmed() {
  if (kingRevivePanel) kingRevivePanel->OnReviveTileConfirmed();
  // This panel is told only while open, since the confirmed tile may belong to a revival by the
  // king.
  if (lyeGaiaSpell3Panel && lyeGaiaSpell3Panel->IsOpen()) lyeGaiaSpell3Panel->OnReviveTileConfirmed();
}

// --- the sheets -------------------------------------------------------------------------------------------------

void PawnSheets::ShowKing(const Pawn& king) {
  // Hides the panel directly, because HidePawnInfo would close the tooltip as well.
  if (infoPawnPanel) infoPawnPanel->Hide();  // what the tap explained stays
  HideSpells();
  const GameManager& game = GameManager::Instance();
  // A live spectator sees the champions and energy of the king's owner, a player his own.
  Name ownerId = game.isLiveSpectator ? king.PlayerId : game.localPlayerId;
  kingRevivePanel->Open(ChampionsOf(ownerId), EnergyForRevivals(king, ownerId), &king);
  if (kingEffectStrip) kingEffectStrip->Refresh(&king);
}

// The plan says whom he revives, but not while a tile is chosen for another one.
void PawnSheets::RefreshKing() {
  const Pawn* king = kingRevivePanel && kingRevivePanel->IsOpen() ? SelectedPawn() : nullptr;
  if (!king) return;
  // Opening the panel anew would disturb the choice in progress. While a tile is being chosen,
  // just the energy is brought up to date.
  if (Input()->CurrentState != InputState::ReviveTileTargeting) return ShowKing(*king);
  kingRevivePanel->UpdateAvailableEnergy(EnergyForRevivals(*king, GameManager::Instance().localPlayerId));
}

void PawnSheets::ShowChampion(const Pawn& pawn) {
  if (kingRevivePanel) kingRevivePanel->Close();
  if (infoPawnPanel) infoPawnPanel->ShowPawnInfo(pawn);
  ShowSpells(pawn);
}

void PawnSheets::ApplySpectatorMode() {
  HideSpells();
  SetActive(cancelActionButton, false);
  if (infoPawnPanel) infoPawnPanel->ShowOnlyCard();
  if (!kingRevivePanel) return;
  engine::Group& group = engine::GroupOf(kingRevivePanel->object());
  // The king's sheet stays visible to spectators, but takes no clicks and lets the pointer through
  // to what lies behind.
  group.isInteractable = group.blocksPointer = false;
}

void PawnSheets::ShowSpells(const Pawn& pawn) {
  // ApplySpectatorMode has hidden the spells, and this return keeps later selections from bringing
  // them back.
  if (GameManager::Instance().IsLiveSpectator()) return;
  if (panelSpell) panelSpell->ShowSpells(pawn);
  if (!lyeGaiaSpell3Panel) return;
  // Asked after panelSpell has received this pawn, so that the answer is about its spells. The
  // caster is left out of the list, as he cannot be the one to revive.
  if (panelSpell && panelSpell->OffersRevival()) lyeGaiaSpell3Panel->Open(ChampionsOf(pawn.PlayerId, pawn.Id));
  else lyeGaiaSpell3Panel->Close();
}

void PawnSheets::HidePawnInfo() {
  if (infoPawnPanel) infoPawnPanel->Hide();
  if (ui::TooltipManager* tooltips = ui::TooltipManager::Instance()) tooltips->Hide();
}

void PawnSheets::HideSpells() {
  SetActive(panelSpell, false);
  if (lyeGaiaSpell3Panel) lyeGaiaSpell3Panel->Close();
}

// Redraws only if the level differs from the one last drawn, so calling this without an evolution
// leaves the open sheet as it is.
void PawnSheets::RefreshPawnInfoAfterEvolve() {
  const Pawn* pawn = SelectedPawn();
  if (pawn && IsActive(infoPawnPanel) && infoPawnPanel->ShowsOtherLevelOf(*pawn)) ShowChampion(*pawn);
}

void PawnSheets::UpdateUpgradeInteractable() {
  const Pawn* pawn = SelectedPawn();
  // Adjusts just the buttons, without rebuilding their texts and marks.
  if (pawn && infoPawnPanel && infoPawnPanel->evolutions) infoPawnPanel->evolutions->UpdateUpgradeInteractable(*pawn);
}

}  // namespace match
