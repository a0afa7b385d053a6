/*
 * Runs the picker for one slot at a time: it lists champions, or the skins of the one who stands
 * there, and writes clicks to the loadout. The shared state is _slot, where -1 means closed.
 * SetMode drops the ghost and calls Refresh, which chooses the list; Fill then shows it on cards
 * that are kept and reused. Each listing restarts a timer after which its news count as seen. Init
 * has to come before Open, which uses the room stored there.
 */
#include "features/throne_room/editing/throne_slot_picker.h"

#include "engine/ui/layout.h"
#include "features/owned/holdings.h"
#include "features/owned/new_throne_item_tracker.h"
#include "features/parts.h"
#include "features/throne_room/editing/throne_drag_controller.h"
#include "features/throne_room/stage/throne_stage.h"
#include "features/throne_room/throne_room_controller.h"
#include "ui/loc/loc.h"
#include "ui/sound/sound_manager.h"
#include "ui/sound/ui_sfx.h"

namespace features {

using ui::Loc, ui::SoundManager, ui::Sounds, ui::UiSfx;
using Tracker = NewThroneItemTracker;

void ThroneSlotPicker::Init(ThroneRoomController& room) {
  _room = room;
  // Kept so that SetRemoveHighlight can go back to the colour the background had at the start.
  if (panelBackground) _panelColor = panelBackground->color;
  WhileAlive(Tracker::Instance().CountsChanged, &ThroneSlotPicker::UpdateNewPips);
  WhileAlive(ui::LocalizationManager::OnLanguageChanged, &ThroneSlotPicker::Refresh);
}

// --- opening and closing ----------------------------------------------------------------------------

void ThroneSlotPicker::Open(int slot) {
  // Has to be set first, because SetMode returns at once while _slot is negative.
  _slot = slot;
  SetActive(*this, true);
  // Asks for skins even on an empty slot; Refresh falls back to the champions there.
  SetMode(Mode::Skins);
  _room->ResetRings();
  SoundManager::Sfx(&Sounds::windowOpen);
}

void ThroneSlotPicker::SetMode(Mode mode) {
  if (_slot < 0) return;
  _mode = mode;
  SetGhost({});
  Refresh();
}

void ThroneSlotPicker::Close() {
  if (_slot < 0) return;
  SetGhost({});
  // If the panel closes before the delay is over, the news stay new.
  _markSeen.Stop();
  _slot = -1;
  SetActive(*this, false);
  _room->ResetRings();
  SoundManager::Sfx(&Sounds::windowClose);
}

void ThroneSlotPicker::RemoveChampion() {
  if (_slot < 0) return;
  ThroneLoadout::Clear(_slot);
  UiSfx::Replace(&Sounds::equip);
  _room->RefreshAllPreviews();
  ShowChampions();
}

// _slot is -1 while the picker is closed, and slot 0 is passed instead.
void ThroneSlotPicker::OpenCollection() { _room->OpenCollectionForChampion(std::max(_slot, 0), {}); }

// --- the lists --------------------------------------------------------------------------------------

void ThroneSlotPicker::Refresh() {
  if (_slot < 0) return;
  const content::PawnSO* champion = ThroneLoadout::At(_slot).Champion();
  // Nobody there means no skins to list, also when he was removed while the panel was open. The
  // dereference of `champion` below relies on this.
  if (!champion) _mode = Mode::Champions;
  bool showsSkins = _mode == Mode::Skins;
  for (Ref<Object> part : {skinGrid, skinFooter, backButton}) SetActive(part, showsSkins);
  for (Ref<Object> part : {championScroll, championFooter}) SetActive(part, !showsSkins);
  if (showsSkins) ListSkins(*champion);
  else ListChampions();
}

void ThroneSlotPicker::ListChampions() {
  SetText(title, Loc::TOr("throne.picker.title", "Choisis un champion"));
  SetText(subtitle, Loc::TOr("throne.picker.hint", "Clic : poser ici · Glisser : poser sur n'importe quel portail"));
  std::vector<Content> contents;
  for (const content::PawnSO* champion : ThroneLoadout::Champions()) {
    std::string id = champion->pawnId.String();
    contents.push_back({.guest = {id},
                        .name = champion->LocalizedName(),
                        .isOwned = Holdings::Owns(*champion),
                        .isSelected = id == ThroneLoadout::Pawn(_slot),
                        .skins = ThroneLoadout::SkinCount(*champion),
                        .shownAt = ThroneLoadout::FirstSlotOf(id)});
  }
  Fill(_championCards, championCardTemplate, championGrid, contents);
  // Comes after Fill, because the pips are counted for the champion that each card now shows.
  UpdateNewPips();
  _markSeen.Restart(*this, MarkSeenLater(""));
}

void ThroneSlotPicker::ListSkins(const content::PawnSO& champion) {
  ThroneLoadout::Skins count = ThroneLoadout::SkinCount(champion);
  SetText(title, champion.LocalizedName());
  SetText(subtitle, Loc::TOr("throne.picker.skins_unlocked", "{0} / {1} skins débloqués", count.owned, count.total));
  std::vector<Content> contents;
  for (const content::SkinSO& skin : champion.skinAssets) {
    // Compared by address, which works because the loop takes the skins by reference; a copy would
    // never be equal.
    bool isWorn = &skin == champion.GetSkin(ThroneLoadout::Skin(_slot));
    contents.push_back({.guest = {champion.pawnId.String(), skin.skinId.String()},
                        .name = champion.GetLocalizedSkinName(&skin),
                        .isOwned = Holdings::CanWear(champion, skin),
                        .isSelected = isWorn,
                        .isEquipped = isWorn});
  }
  Fill(_skinCards, skinCardTemplate, skinGrid, contents);
  // There can be more cards than this champion has skins. The surplus ones are inactive and still
  // hold old content, so what they are given here isn't seen.
  for (Ref<ThroneChampionCardView> card : _skinCards)
    card->SetNewCount(Tracker::IsNew(Tracker::Kind::ChampionSkin, card->Shown().guest.skinId));
  _markSeen.Restart(*this, MarkSeenLater(champion.pawnId.String()));
}

void ThroneSlotPicker::Fill(Cards& cards, Ref<ThroneChampionCardView> model, Part grid,
                            const std::vector<Content>& contents) {
  if (!model || !grid) return;
  // A template called CardTemplate gives Card1, Card2 and so on. A name without that word is used
  // whole.
  std::string name(model->object().Name().substr(0, model->object().Name().find("Template")));
  // With 5 cards and 8 contents three more are made; with 5 cards and 3 contents the last two are
  // hidden below.
  while (cards.size() < contents.size()) {
    auto& card = *ShowCopy(model, grid, name + std::to_string(cards.size() + 1));
    // Set once for each card: the handlers are given the content as an argument, so they stay
    // right when the card is reused.
    card.onClick = [this](const Content& clicked) { OnCardClicked(clicked); };
    card.onHover = [this](const Content& hovered, bool isOver) { OnCardHovered(hovered, isOver); };
    cards.emplace_back(card);
  }
  for (std::size_t i = 0; i < cards.size(); ++i) SetActive(cards[i], i < contents.size());
  engine::RebuildLayout(grid);
  for (std::size_t i = 0; i < contents.size(); ++i) cards[i]->Show(contents[i]);
}

void ThroneSlotPicker::UpdateNewPips() {
  // The tracker can call this while the panel is closed or shows skins. ListChampions calls it
  // again when the champions come back.
  if (_slot < 0 || _mode != Mode::Champions) return;
  for (Ref<ThroneChampionCardView> card : _championCards)
    card->SetNewCount(Tracker::CountForChampion(card->Shown().guest.pawnId));
}

// The id is taken by value, because the sequence goes on after its caller has returned and a
// reference could dangle.
Sequence ThroneSlotPicker::MarkSeenLater(std::string pawnId) {
  co_await engine::RealSeconds(SeenDelay);
  if (pawnId.empty()) Tracker::MarkChampionsSeen();
  else Tracker::MarkChampionSeen(pawnId);
}

// --- the cards --------------------------------------------------------------------------------------

// The champion who stands there keeps his skin. One that is chosen for him he also wears in matches.
void ThroneSlotPicker::OnCardClicked(const Content& card) {
  // A champion's card carries no skin, so placing the one who already stands here would lose the
  // skin he has. His card just leads on to his skins.
  if (_mode == Mode::Skins || !card.isSelected) {
    ThroneLoadout::Place(_slot, card.guest);
    if (_mode == Mode::Skins) Loadout().SetChampionSkin(card.guest.pawnId, card.guest.skinId);
    UiSfx::Replace(&Sounds::equip);
    _room->RefreshAllPreviews();
  }
  // Comes after Place, so that the refresh inside finds the new champion and lists his skins.
  SetMode(Mode::Skins);
}

// A ghost would hide the slot that a champion is being carried from or to.
void ThroneSlotPicker::OnCardHovered(const Content& card, bool isOver) {
  bool isCarrying = _room->DragController() && _room->DragController()->IsDragging();
  // Only ListSkins sets isEquipped, so on the list of champions even the selected one can give a
  // ghost.
  SetGhost(isOver && card.isOwned && !card.isEquipped && !isCarrying ? card.guest : ThroneGuest{});
}

void ThroneSlotPicker::SetGhost(const ThroneGuest& guest) {
  // _previewSlot remembers where the ghost stands, which need not be _slot any more: going from
  // slot 1 to slot 3 clears slot 1 first. Nobody gives -1, which just clears the old one.
  int slot = guest.IsNobody() ? -1 : _slot;
  if (ThroneSlotDecor* old = _room->Stage().Decor(_previewSlot); old && _previewSlot != slot) old->SetGhost({});
  _previewSlot = slot;
  if (ThroneSlotDecor* decor = _room->Stage().Decor(slot)) decor->SetGhost(guest);
}

void ThroneSlotPicker::SetRemoveHighlight(bool on) { SetColor(panelBackground, on ? removeTint : _panelColor); }

}  // namespace features
