#include "features/wardrobe/carousel/carousel_card.h"

#include "features/parts.h"
#include "ui/identity/rarity_badge.h"

namespace features {

void ICarouselCard::SetAlpha(float alpha) const {
  Group* group = CanvasGroup();
  if (!group) return;
  group->alpha = alpha;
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
  return item;
}

void CarouselBuyButtons::Buy(std::string_view currency) const {
  if (IsOn() && !_itemId.empty() && _shop.onBuy) _shop.onBuy(_itemId, currency);
}

const CosmeticEntry* FindEntry(const std::vector<CosmeticEntry>& entries, const std::string& id) {
  auto found = std::ranges::find(entries, id, &CosmeticEntry::id);
  return found == entries.end() ? nullptr : &*found;
}

}  // namespace features
