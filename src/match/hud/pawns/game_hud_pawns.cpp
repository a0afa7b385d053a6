// What others ask the front about the pawns' panels.

#include "match/board/board_renderer.h"
#include "match/hud/pawns/pawn_columns.h"
#include "match/hud/pawns/pawn_highlighting.h"
#include "match/hud/pawns/pawn_sheets.h"

namespace match {
namespace {

using engine::Part;

PawnInfoPanel* InfoOf(Ref<PawnSheets> sheets) { return sheets ? sheets->infoPawnPanel.Get() : nullptr; }

// Returns a copy, and a default one where the sheets, the panel or its card is missing, so callers
// can read a member without checks of their own.
PawnStats StatsOf(Ref<PawnSheets> sheets) {
  const PawnInfoPanel* info = InfoOf(sheets);
  return info && info->card ? info->card->stats : PawnStats();
}

SpellPanel* SpellsOf(Ref<PawnSheets> sheets) { return sheets ? sheets->panelSpell.Get() : nullptr; }

// Gives null without a spell panel; which indexes are valid is left to SlotAt.
const SpellPanel::Slot* SlotOf(Ref<PawnSheets> sheets, int index) {
  return SpellsOf(sheets) ? SpellsOf(sheets)->SlotAt(index) : nullptr;
}

}  // namespace

void GameHUD::UpdatePawnOutline() {
  // The match:: is needed: inside this member the bare name would find the member itself and not
  // the free function. The same goes for RefreshActionPreviewIcons below.
  if (boardRenderer) match::UpdatePawnOutline(*boardRenderer, focus, enemyOutlineColor);
}

void GameHUD::RefreshActionPreviewIcons() {
  if (boardRenderer) match::RefreshActionPreviewIcons(*boardRenderer, focus, ShowsAllArrows());
}

// --- the columns ------------------------------------------------------------------------------------------------

void GameHUD::SetForcedPastilleSlide(std::span<const Name> pawnIds) {
  // The ids are copied, so the caller's span need not outlive the call; an empty span ends the
  // forced slide.
  focus.forcedPastilleSlideIds.assign(pawnIds.begin(), pawnIds.end());
}

void GameHUD::SetEnemyPastillesVisible(bool isVisible) {
  if (pawnColumns) pawnColumns->SetEnemyPastillesVisible(isVisible);
}

bool GameHUD::IsPointerOverPastille(Vec2 pixel) const {
  // Without columns the answer is false, as if the pointer were elsewhere.
  return pawnColumns && pawnColumns->IsPointerOverPastille(pixel);
}

Object* GameHUD::PastilleRect(Name pawnId) const { return pawnColumns ? pawnColumns->PastilleRect(pawnId) : nullptr; }

Object* GameHUD::PastillePanelRect(bool isBlue) const {
  // Part leads from a panel or button to the object it lies on, which is what these methods
  // return.
  return pawnColumns ? Part(isBlue ? pawnColumns->panelPastilleBlue : pawnColumns->panelPastilleRed).Get() : nullptr;
}

// --- the sheets -------------------------------------------------------------------------------------------------

KingRevivePanel* GameHUD::KingRevive() const { return pawnSheets ? pawnSheets->kingRevivePanel.Get() : nullptr; }
Object* GameHUD::CancelActionRect() const { return pawnSheets ? Part(pawnSheets->cancelActionButton).Get() : nullptr; }
Object* GameHUD::PawnInfoRect() const { return Part(InfoOf(pawnSheets)).Get(); }
// StatsOf returns a temporary, but its members refer to texts that live in the card, so the object
// outlasts this line.
Object* GameHUD::MobilityRect() const { return Part(StatsOf(pawnSheets).moveScoreText).Get(); }
Object* GameHUD::DuelScoreRect() const { return Part(StatsOf(pawnSheets).duelScoreText).Get(); }

Object* GameHUD::PawnEffectStripRect() const {
  const PawnInfoPanel* info = InfoOf(pawnSheets);
  return info ? Part(info->spellPanelEffectStrip).Get() : nullptr;
}

Object* GameHUD::UpgradeRect(int step) const {
  const PawnInfoPanel* info = InfoOf(pawnSheets);
  // The step is passed on unchanged and counts from 1, unlike the spell indexes below.
  return info && info->evolutions ? info->evolutions->UpgradeRect(step) : nullptr;
}

Object* GameHUD::SpellPanelRect() const { return Part(SpellsOf(pawnSheets)).Get(); }

int GameHUD::SpellSlotCount() const {
  // The number of slots in the panel, whatever they hold; 0 without a panel, so a loop over them
  // does not run.
  return SpellsOf(pawnSheets) ? static_cast<int>(SpellsOf(pawnSheets)->slots.size()) : 0;
}

Object* GameHUD::SpellButtonRect(int index) const {
  const SpellPanel::Slot* slot = SlotOf(pawnSheets, index);
  return slot ? Part(slot->spellButton).Get() : nullptr;
}

Object* GameHUD::SpellTooltipHost(int index) const {
  const SpellPanel::Slot* slot = SlotOf(pawnSheets, index);
  // The slot itself chooses the object that carries its tooltip, so don't assume that it is the
  // button from SpellButtonRect.
  return slot ? slot->TooltipHost() : nullptr;
}

}  // namespace match
