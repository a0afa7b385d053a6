/*
 * Spawns one slot for each cosmetic on a card and keeps two ids apart: the one worn and the one
 * looked at. PopulateSkins takes the items and callbacks and ends in PreviewItem, which redraws
 * marks, name and buttons. Equip then makes the previewed item the worn one. Slots carry the
 * item's id as their object name, and ShowMarks compares by it.
 */
#include "features/wardrobe/carousel/cosmetic_card_ui.h"

#include "base/log.h"
#include "base/text.h"
#include "features/parts.h"

namespace features {

void CosmeticCardUI::PopulateSkins(std::vector<CosmeticEntry> items, const std::string& equippedId, Told onPreview,
                                   Told onEquip, CarouselShop shop) {
  // Who has chosen nothing wears the first of the catalogue.
  _equippedId = equippedId.empty() && !items.empty() ? items.front().id : equippedId;
  // Moved only after the default above was read, since front() needs the list still filled.
  _items = std::move(items);
  _onPreview = std::move(onPreview);
  _onEquip = std::move(onEquip);
  _shop = std::move(shop);
  DestroyAll(_spawnedSlots);
  if (!skinContent || !skinSlotTemplate) return;

  auto rarityOf = [](const CosmeticEntry& item) { return item.rarity.value_or(content::CosmeticRarity::Common); };
  // Stable, so items of equal rarity keep the order they came in; an item without a rarity sorts
  // as Common.
  std::ranges::stable_sort(_items, {}, rarityOf);
  for (const CosmeticEntry& item : _items) {
    CarouselSlot& slot = *ShowCopy(skinSlotTemplate, skinContent, item.id);
    slot.Show(item);
    WhenClicked(slot.button, slot, [this, id = item.id] { PreviewItem(id); });
    _spawnedSlots.emplace_back(slot);
  }
  PreviewItem(_equippedId);
}

void CosmeticCardUI::PreviewItem(const std::string& id) {
  if (id.empty()) return;
  _previewedId = id;
  ShowMarks();
  const CosmeticEntry* item = FindEntry(_items, id);
  SetText(itemName, item ? item->name : "");
  if (_onPreview) _onPreview(id);
  ShowActionButtons();
}

void CosmeticCardUI::Equip() {
  if (!IsOwned(_previewedId)) return;
  _equippedId = _previewedId;
  ShowMarks();
  if (_onEquip) _onEquip(_equippedId);
}

// An id that isn't in the list counts as not owned: Equip ignores it, and the buy buttons show
// instead.
bool CosmeticCardUI::IsOwned(const std::string& id) const {
  const CosmeticEntry* item = FindEntry(_items, id);
  return item && item->owned;
}

void CosmeticCardUI::ShowMarks() const {
  for (Ref<CarouselSlot> slot : _spawnedSlots) {
    SetActive(slot->isDisplayedOne, slot->object().Name() == _equippedId);
    SetActive(slot->selectedMark, slot->object().Name() == _previewedId);
  }
}

void CosmeticCardUI::ShowActionButtons() const {
  bool isOwned = IsOwned(_previewedId);
  SetActive(equipButton, isOwned);
  SetActive(buyButtons, !isOwned);
  if (isOwned || !buyButtons || buyButtons->Offer(_previewedId, _shop)) return;
  base::LogWarning(base::Format("[CosmeticCardUI] '{0}': pas de données de prix pour '{1}' (boutique pas encore "
                                "chargée, ou itemId boutique != id du cosmétique).",
                                object().Name(), _previewedId));
}

}  // namespace features
