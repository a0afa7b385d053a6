/*
 * Fills a shop card from values its caller has already worked out: Populate binds the click, icon,
 * discount and prices, while SetRarity paints the rim and badge, so a complete card takes both
 * calls.
 */
#include "features/shop/page/shop_buyable_slot.h"

#include "features/shop/purchase/price.h"
#include "features/shop/purchase/price_buttons.h"
#include "ui/identity/rarity_badge.h"

namespace features {

void ShopPriceTag::Show(const core::ShopItemInfo* item, std::string_view currency) {
  PriceButtons{object(), plain, onSale, price, priceAfter, priceBefore}.Show(item, currency);
}

void ShopBuyableSlot::Populate(Ref<Sprite> icon, bool owned, const core::ShopItemInfo* price,
                               std::function<void()> onClick) {
  WhenClicked(button, *this, std::move(onClick), "click");
  SetActive(skinMaskExist, static_cast<bool>(icon));
  SetActive(skinNotExisting, !icon);
  SetSprite(skinIcon, icon);

  // A missing price counts as a discount of 0, which keeps the band hidden. At 20 the text is
  // "-20%", shown only while the item isn't owned.
  int discount = price ? price->DiscountPercent : 0;
  SetActive(reductionBand, !owned && discount >= 1);
  SetText(offValue, base::Format("-{0}%", discount));
  SetActive(priceContainer, !owned);
  if (gold) gold->Show(price, Currency::Gold);
  if (diamonds) diamonds->Show(price, Currency::Diamonds);

  SetColor(frame, owned ? ownedBorder : cardBorder);
  SetActive(priceBand, !owned);
  SetActive(ownedTag, owned);
}

void ShopBuyableSlot::SetRarity(std::optional<content::CosmeticRarity> rarity) {
  SetActive(rarityRim, rarity.has_value());
  // Without a rarity the rim is hidden and keeps its last colour.
  if (rarityRim && rarity) rarityRim->borderColor = content::CosmeticRarityInfo::Border(*rarity).WithAlpha(0.8f);
  ui::RarityBadge::AttachCorner(object(), rarity, ui::BadgeSize::Small, {8, -8});
}

}  // namespace features
