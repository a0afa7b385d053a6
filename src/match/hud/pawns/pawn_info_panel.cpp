#include "match/hud/pawns/pawn_info_panel.h"

#include "match/hud/pawns/champions.h"

namespace match {

void PawnCard::Show(const Pawn& pawn) {
  ShowPortrait(pawnIconImage, pawn);
  SetText(pawnName, ChampionName(pawn));
  stats.Show(pawn, hasRichTooltips);
  ShowLevel(orbeParent, pawn.Level);
}

void PawnInfoPanel::ShowPawnInfo(const Pawn& pawn) {
  _infoPawnId = pawn.Id;
  _infoPawnLevel = pawn.Level;
  object().SetActive(true);
  if (card) card->Show(pawn);
  if (evolutions && !_showsOnlyCard) evolutions->UpdateUpgradePanel(pawn);
  if (spellPanelEffectStrip) spellPanelEffectStrip->Refresh(&pawn);
}

void PawnInfoPanel::ShowOnlyCard() {
  _showsOnlyCard = true;
  SetActive(evolutions, false);
  transform().SetSize({widthOfCard, transform().Size().y});
}

void PawnInfoPanel::Hide() {
  object().SetActive(false);
  if (spellPanelEffectStrip) spellPanelEffectStrip->Clear();
}

}  // namespace match
