/*
 * Joins the parts of the collection page: the cards, the skin carousel, the actions, the spells
 * and the preview. The chosen champion, spell index and throne slot are kept here, while the
 * chosen skin is read from the carousel. Most ways in lead to SelectChampion, which brings the
 * parts into line with one champion. Changes in what is owned refresh the parts without selecting
 * anew. The same page serves matches and the throne room; the throne slot index tells them apart
 * and has to be set before a champion is selected.
 */
#include "features/collection/champion_collection_panel.h"

#include "content/catalogues.h"
#include "features/collection/action_area.h"
#include "features/collection/champion_list.h"
#include "features/collection/champion_sheet.h"
#include "features/collection/preview/preview_window.h"
#include "features/collection/skin_carousel.h"
#include "features/owned/holdings.h"
#include "features/owned/throne_loadout.h"
#include "menu/shell/navigation/menu_navigator.h"
#include "net/network_manager.h"
#include "net/wardrobe/ownership.h"
#include "net/wardrobe/wardrobe_channel.h"
#include "ui/connection/server_questions.h"
#include "ui/loc/loc.h"
#include "ui/sound/ui_sfx.h"

namespace features {

using base::Name, content::PawnSO, ui::Sounds, ui::UiSfx;
using Panel = ChampionCollectionPanel;

FIELDS_OF(ChampionCollectionPanel, drawer, cards, splash, skins, actions, sheet, spells, preview, purchaseConfirmPopup,
          purchaseSuccessPopup, throneBackButton, openPreviewOnSpellClick)

namespace {

const PawnSO* FindShown(Name pawnId) {
  const PawnSO* champion = content::Get().pawns.GetPawnById(pawnId);
  // Hidden champions count as not found, so an outside request cannot open their page.
  return champion && !Holdings::IsHidden(*champion) ? champion : nullptr;
}

}  // namespace

// --- coming and going -------------------------------------------------------------------------------------------

Panel* Panel::Open() {
  menu::MenuNavigator* navigator = menu::MenuNavigator::Instance();
  if (!navigator) return nullptr;
  navigator->OpenPage(PageName);
  // Looked up only after OpenPage, so that a page which comes into being by opening can be found.
  return navigator->world().Find<Panel>();
}

void Panel::Created() {
  if (actions && actions->buyButtons) {
    // The popups belong to the page, so the buy buttons have them only from here on.
    actions->buyButtons->purchaseConfirmPopup = purchaseConfirmPopup;
    actions->buyButtons->purchaseSuccessPopup = purchaseSuccessPopup;
  }
  WhileAlive(cards->clicked, &Panel::OnCardClicked);
  WhileAlive(skins->focused, &Panel::OnSkinFocused);
  // Each handler captures its index by value, as i is gone by the time of the click.
  for (std::size_t i = 0; i < spells->spellButtons.size(); ++i)
    WhenClicked(spells->spellButtons[i].button, *this, [this, i] { OnSpellButtonClicked(i); });
  for (std::size_t i = 0; i < preview->previewSpellTabs.size(); ++i)
    WhenClicked(preview->previewSpellTabs[i].button, *this, [this, i] { SelectSpell(i); });
}

void Panel::Enabled() {
  WhileEnabled(ui::LocalizationManager::OnLanguageChanged, &Panel::OnLanguageChanged);
  ListenToServer();
  // Each time the page is enabled it starts out for matches; a throne slot has to be set
  // afterwards, as OpenForThroneSlot does.
  SetThroneMode(-1);
  drawer->SetOpen(false, true);
  cards->Populate();
  SelectChampion(cards->First());
}

void Panel::ListenToServer() {
  net::NetworkManager& network = net::NetworkManager::Instance();
  WhileEnabled(network.ownership.OnOwnershipChanged, &Panel::OnOwnershipChanged);  // after every catalogue, too
  WhileEnabled(network.wardrobe.OnVoicesChanged, &Panel::RefreshVoiceButton);
  // Subscribed before asking, so that the answer finds its listener.
  ui::AskServer(*this, [&network] { network.ownership.RefreshOwnership(); });
}

void Panel::Disabled() {
  if (preview) preview->Hide();
  if (actions && actions->buyButtons) actions->buyButtons->Abandon();
  LorePopup::Close();
}

void Panel::OpenForChampion(Name pawnId, Name skinId) {
  SetThroneMode(-1);
  // For an unknown or hidden champion SelectChampion does nothing, and the earlier choice stays on
  // show.
  SelectChampion(FindShown(pawnId), skinId);
}

void Panel::OnOwnershipChanged() {
  // Refreshes only the states instead of calling SelectChampion, which would hide the preview and
  // go back to the first active spell.
  skins->RefreshStates();
  UpdateActionButtons();
  cards->Populate();
  // Marks the chosen card again, since the cards have just been filled anew.
  cards->Highlight(_selectedPawn);
  RefreshVoiceButton();
}

void Panel::RefreshVoiceButton() {
  if (sheet) sheet->RefreshVoiceButton();
}

void Panel::OnLanguageChanged() {
  cards->Populate();
  // Selecting the same champion again rebuilds its texts; the skin is passed along so that the one
  // looked at is not replaced by the one worn.
  SelectChampion(_selectedPawn, SelectedSkinId());
}

// --- champions and skins ----------------------------------------------------------------------------------------

void Panel::SelectChampion(const PawnSO* champion, Name skinId) {
  if (!champion) return;
  _selectedPawn = champion;
  if (sheet) sheet->Show(*champion);
  // For matches, a call without a skin starts with the one saved in the loadout. In throne mode
  // the empty id goes on to the carousel, as the match skin says nothing about the slot.
  if (!skinId && !ThroneMode()) skinId = Loadout().GetChampionSkin(champion->pawnId.String());
  skins->Build(*champion, skinId);
  ShowFocusedSkin();
  // Hidden before SelectSpell, which would otherwise play the new champion's spell in a window
  // that is still open.
  preview->Hide();
  SelectSpell(spells->FirstActiveSpell(*champion));
  cards->Highlight(champion);
}

void Panel::OnCardClicked(const PawnSO* champion) {
  // Only the sound depends on a change: clicking the chosen card again still selects it afresh,
  // with its default skin and first active spell.
  if (champion != _selectedPawn) UiSfx::Replace(&Sounds::collectionChampionSelect);
  SelectChampion(champion);
}

void Panel::NavigateBy(int step) {
  const PawnSO* neighbour = cards->Neighbour(_selectedPawn, step);
  if (!neighbour) return;
  UiSfx::Replace(&Sounds::collectionChampionSelect);
  SelectChampion(neighbour);
  // Comes after SelectChampion, so that the picture sliding in is the new one; step also gives the
  // direction.
  splash->SlideIn(step);
}

Name Panel::SelectedSkinId() const { return skins->SelectedSkin() ? skins->SelectedSkin()->skinId : Name(); }

void Panel::ShowFocusedSkin() {
  if (skins->SelectedSkin()) splash->Show(*skins->SelectedSkin());
  UpdateActionButtons();
}

void Panel::OnSkinFocused() {
  ShowFocusedSkin();
  if (preview->IsVisible()) PlayPreview();
}

void Panel::UpdateActionButtons() {
  if (actions) actions->Show(_selectedPawn, skins->SelectedSkin(), _throneSlotIndex);
}

void Panel::SelectSkinForInGame() {
  // A selected skin implies a champion, because the carousel is built in SelectChampion after
  // _selectedPawn is set.
  if (!skins->SelectedSkin() || !Holdings::CanWear(*_selectedPawn, *skins->SelectedSkin())) return;
  UiSfx::Replace(&Sounds::equip);
  Loadout().SetChampionSkin(_selectedPawn->pawnId.String(), SelectedSkinId().String());
  // The loadout has changed, so the carousel and the buttons, where Equip becomes Equipped, are
  // brought up to date by hand.
  skins->RefreshStates();
  UpdateActionButtons();
}

// --- spells -----------------------------------------------------------------------------------------------------

void Panel::SelectSpell(std::size_t index) {
  if (!_selectedPawn) return;
  _selectedSpellIndex = index;
  spells->Show(*_selectedPawn, index);
  if (preview->IsVisible()) PlayPreview();
}

void Panel::OnSpellButtonClicked(std::size_t index) {
  SelectSpell(index);
  // SelectSpell has already replayed an open preview, so only a closed one is opened here; without
  // the test it would play twice.
  if (openPreviewOnSpellClick && !preview->IsVisible()) PlayPreview();
}

void Panel::PlayPreview() {
  if (_selectedPawn) preview->Play(*_selectedPawn, _selectedSpellIndex, SelectedSkinId());
}

void Panel::StopSpellPreviewForVoices() { preview->Hide(); }

// --- for the throne room ----------------------------------------------------------------------------------------

void Panel::SetThroneMode(int slotIndex) {
  _throneSlotIndex = slotIndex;
  SetActive(throneBackButton, ThroneMode());
  UpdateActionButtons();
}

void Panel::OpenForThroneSlot(int slotIndex, Name pawnId) {
  // The mode comes first, because SelectChampion asks for it when choosing the skin.
  SetThroneMode(slotIndex);
  const net::LoadoutStore& loadout = Loadout();
  // A given champion is shown without a fixed skin; otherwise the page opens on whoever stands in
  // the slot, in the skin worn there.
  if (pawnId) SelectChampion(FindShown(pawnId));
  else SelectChampion(FindShown(loadout.GetChampionSlot(slotIndex)), loadout.GetThroneSlotSkin(slotIndex));
}

void Panel::PlaceSelectedInThroneSlot() {
  // Ownership is asked again here, so the method holds even when it is not called from the place
  // button.
  if (!_selectedPawn || !ThroneMode() || !Holdings::Owns(*_selectedPawn)) return;
  ThroneLoadout::Place(_throneSlotIndex, {_selectedPawn->pawnId.String(), SelectedSkinId().String()});
  UiSfx::Replace(&Sounds::equip);
  ReturnToThroneRoom();
}

void Panel::ReturnToThroneRoom() {
  // The search includes inactive objects, as the throne room may be switched off while the
  // collection is open.
  if (auto* room = world().Find<ThroneRoomReturn>(engine::Inactive::Include)) room->ReturnFromCollection();
}

}  // namespace features
