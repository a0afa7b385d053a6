/*
 * Rebuilds four grids of cards from the stored loadout and emote wheel. A click on an owned card
 * writes to that store and calls `Show` again, so the marks come from what is stored and the panel
 * keeps no choice of its own.
 */
#include "features/wardrobe/ridoz_selection_panel.h"

#include "features/parts.h"

namespace features {
namespace {

constexpr Color yellow{1, 235 / 255.0f, 4 / 255.0f, 1}, green{0, 1, 0.5f, 1}, grey{0.45f, 0.45f, 0.45f, 1};

void SelectRidoz(const std::string& id) { Loadout().SetRidoz(id); }
void SelectBoat(const std::string& id) { Loadout().SetBoat(id); }

void SelectStartEmote(const std::string& id) {
  // Picking the start emote already set clears it.
  Loadout().SetStartEmote(id == Loadout().GetPersistedStartEmoteId() ? "" : id);
}

void ToggleEmote(const std::string& id) {
  EmoteWheel wheel = EmoteWheel::Stored();
  // Removal is tried before the full check, so an emote can still be taken off a full wheel;
  // adding to a full one does nothing.
  if (int slot = wheel.SlotOf(id); slot >= 0) wheel.Remove(slot);
  else if (wheel.IsFull()) return;
  else wheel.ids.push_back(id);
  wheel.Store();
}

}  // namespace

bool RidozSelectionPanel::TryShow() {
  // Hidden panels count too, so one closed by `Hide` is shown again and no second is spawned.
  auto* panel = engine::World::Current().Find<RidozSelectionPanel>(engine::Inactive::Include);
  if (!panel) panel = engine::Spawn<RidozSelectionPanel>("wardrobe/selection");
  if (panel) panel->Show();
  return panel;
}

void RidozSelectionPanel::Show() {
  using enum CosmeticType;
  SetActive(*this, true);
  EmoteWheel wheel = EmoteWheel::Stored();
  Fill(cardGridParent, Ridoz, {Loadout().GetPersistedRidozId()}, yellow, &SelectRidoz);
  Fill(emoteGridParent, Emote, wheel.ids, yellow, &ToggleEmote);
  Fill(startEmoteGridParent, Emote, {Loadout().GetPersistedStartEmoteId()}, green, &SelectStartEmote);
  Fill(boatGridParent, Boat, {Loadout().GetPersistedBoatId()}, yellow, &SelectBoat);
  // Has to follow `Fill`, whose cards decide whether the section shows.
  SetActive(emoteSection, emoteGridParent && emoteGridParent->ChildCount() > 0);
  SetText(emoteCountText, std::to_string(wheel.Count()) + "/" + std::to_string(EmoteWheel::Size));
}

void RidozSelectionPanel::Fill(Part grid, CosmeticType type, const std::vector<std::string>& chosen, Color mark,
                               Pick pick) {
  if (!grid || !cardTemplate) return;
  grid->ClearChildren();
  for (const CosmeticEntry& entry : EntriesOf(type)) {
    SelectionCardView& card = *ShowCopy(cardTemplate, grid, entry.id);
    ShowSprite(card.portrait, entry.portrait);
    SetColor(card.portrait, entry.owned ? Color{} : grey);
    SetText(card.label, entry.name);
    SetActive(card.isLocked, !entry.owned);
    SetColor(card.outline, mark);
    SetActive(card.outline, std::ranges::count(chosen, entry.id) > 0);
    if (!entry.owned) continue;
    // Keeps its own copy of the id, since `entry` is gone by the time of a click.
    WhenClicked(card.button, card, [this, pick, id = entry.id] {
      pick(id);
      Show();
    });
  }
}

}  // namespace features
