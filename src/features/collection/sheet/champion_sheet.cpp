/*
 * Fills the right column for one champion and switches between its story and its numbers. Show
 * stores the champion, which RefreshVoiceButton and OpenLorePopup use later and without which they
 * do nothing.
 */
#include "features/collection/sheet/champion_sheet.h"

#include "features/collection/holdings.h"
#include "features/collection/neighbours.h"
#include "features/collection/sheet/lore_popup.h"
#include "ui/loc/loc.h"

namespace features {

using ui::Loc;

void CollectionSheet::Created() {
  if (engine::IsPhone()) ShowGameplay();
}

void CollectionSheet::Show(const content::PawnSO& champion) {
  _champion = &champion;
  SetText(championNameText, champion.LocalizedName());
  SetText(loreTitleText, engine::IsPhone() ? Loc::TOr("mobile.lore.title_read_all", "HISTOIRE  ›  TOUT LIRE")
                                           : Loc::TOr("collection.lore_title", "HISTOIRE"));
  std::string lore = champion.LocalizedLore();
  // A story of nothing but blanks counts as missing, and the description takes its place.
  SetText(descriptionText, base::Trim(lore).empty() ? champion.LocalizedDescription() : lore);
  ScrollToTop(loreScroll);
  if (statsRow) statsRow->Show(champion);
  RefreshVoiceButton();
}

void CollectionSheet::RefreshVoiceButton() {
  // An empty Template function means that no voice button is offered.
  if (!_champion || !championNameText || !VoiceEntrance::Template) return;
  // Spawned once beside the name, then reused for each later champion.
  if (!_voiceButton) _voiceButton = engine::Spawn(VoiceEntrance::Template(), championNameText->object().Parent());
  VoiceEntrance* entrance = _voiceButton ? _voiceButton->Get<VoiceEntrance>() : nullptr;
  if (!entrance) return;
  _voiceButton->Rename("VoiceButton");
  entrance->Refresh(_champion, Holdings::Owns(*_champion));
  entrance->PlaceAfter(championNameText);
}

void CollectionSheet::ShowTab(bool lore) {
  for (Ref<Object> part : gameplayParts) SetActive(part, !lore);
  SetActive(lorePanel, lore);
  if (tabGameplay) tabGameplay->SetSelected(!lore);
  if (tabLore) tabLore->SetSelected(lore);
  // Comes after the panel is switched on, so the layout is rebuilt while it is active.
  if (lore) ScrollToTop(loreScroll);
}

void CollectionSheet::OpenLorePopup() {
  // Hands over the text as displayed, so the popup also shows the description where there is no
  // story.
  if (_champion && descriptionText) LorePopup::Open(_champion->LocalizedName(), descriptionText->text);
}

}  // namespace features
