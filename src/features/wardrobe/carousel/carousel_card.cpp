/*
 * Fills a carousel with cosmetics and lets the player preview, equip or buy them. PopulateSkins
 * makes a slot per item and previews the equipped one; a click leads to PreviewItem, which moves
 * the marks, reports the choice and offers either equipping or buying. Slots carry their item's id
 * as object name, and the marks are matched by it.
 */
#include "features/wardrobe/carousel/carousel_card.h"

#include "base/log.h"
#include "base/text.h"
#include "features/parts.h"
#include "ui/identity/rarity_badge.h"

namespace features {

void ICarouselCard::SetAlpha(float alpha) const {
  Group* group = CanvasGroup();
  if (!group) return;
  group->alpha = alpha;
  // A card that is half faded or more no longer takes clicks.
  group->blocksPointer = group->isInteractable = alpha > 0.5f;
}

void CarouselSlot::Show(const CosmeticEntry& item) {
  ShowSprite(skinIcon, item.portrait);
  SetActive(isLocked, !item.owned);
  ui::RarityBadge::AttachCorner(*this, item.rarity, ui::BadgeSize::Small, {6, -6});
}

bool CarouselBuyButtons::Offer(const std::string& itemId, const CarouselShop& shop) {
  _itemId = itemId;
  _shop = shop;
  const core::ShopItemInfo* item = shop.priceLookup ? shop.priceLookup(itemId) : nullptr;
  gold.Show(item, Currency::Gold);
  diamonds.Show(item, Currency::Diamonds);
  // True if a price was found; without one both buttons are still updated, with null.
  return item;
}

void CarouselBuyButtons::Buy(std::string_view currency) const {
  if (IsOn() && !_itemId.empty() && _shop.onBuy) _shop.onBuy(_itemId, currency);
}

// The pointer leads into the given vector and holds only until that changes; an unknown id gives
// null.
const CosmeticEntry* FindEntry(const std::vector<CosmeticEntry>& entries, const std::string& id) {
  auto found = std::ranges::find(entries, id, &CosmeticEntry::id);
  return found == entries.end() ? nullptr : &*found;
}

void CosmeticCardUI::PopulateSkins(std::vector<CosmeticEntry> items, const std::string& equippedId, Told onPreview,
                                   Told onEquip, CarouselShop shop) {
  // Who has chosen nothing wears the first of the catalogue.
  _equippedId = equippedId.empty() && !items.empty() ? items.front().id : equippedId;
  // Moved only after the default was taken from the first item, and sorted later still, so that
  // first means first in the catalogue and not lowest in rarity.
  _items = std::move(items);
  _onPreview = std::move(onPreview);
  _onEquip = std::move(onEquip);
  _shop = std::move(shop);
  // Done before the check below, so old slots go even when no new ones can be made.
  DestroyAll(_spawnedSlots);
  if (!skinContent || !skinSlotTemplate) return;

  auto rarityOf = [](const CosmeticEntry& item) { return item.rarity.value_or(content::CosmeticRarity::Common); };
  // Being stable, the sort keeps the catalogue's order within a rarity; items without one count as
  // Common.
  std::ranges::stable_sort(_items, {}, rarityOf);
  for (const CosmeticEntry& item : _items) {
    CarouselSlot& slot = *ShowCopy(skinSlotTemplate, skinContent, item.id);
    slot.Show(item);
    // The id is copied into the handler, since _items may be replaced later.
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
  // Offer runs only for items not owned, and fills the buy buttons as it answers; the warning is
  // left for those without a price.
  if (isOwned || !buyButtons || buyButtons->Offer(_previewedId, _shop)) return;
  base::LogWarning(
      base::Format("[CosmeticCardUI] '{0}': pas de données de prix pour '{1}' (boutique pas encore "
                   "chargée, ou itemId boutique != id du cosmétique).",
                   object().Name(), _previewedId));
}

}  // namespace features
