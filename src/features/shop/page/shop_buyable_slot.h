/*
 * Describes a shop card and the price tag it holds once per currency; the card hands the same
 * price record to both tags, and each is told which currency to draw from it.
 */
#pragma once
// One card of the shop. A click anywhere on it does the same.

#include "content/cosmetics/cosmetic_rarity.h"
#include "core/model/server_records.h"
#include "engine/ui/panel.h"
#include "features/common.h"
#include "ui/style/rgb.h"

namespace features {

// The price in one currency, plain or reduced.
struct ShopPriceTag : Component {
  Ref<Object> plain, onSale;
  Ref<Text> price, priceBefore, priceAfter;
  FIELDS(ShopPriceTag, plain, onSale, price, priceBefore, priceAfter)

  void Show(const core::ShopItemInfo* item, std::string_view currency);
};

struct ShopBuyableSlot : Component {
  Ref<Button> button;
  Ref<Object> skinMaskExist, skinNotExisting, priceContainer, reductionBand, ownedTag;
  Ref<Picture> skinIcon;
  Ref<Text> offValue, caption;
  Ref<Graphic> frame, priceBand;
  Ref<engine::Panel> rarityRim;
  // Populate skips a tag that isn't set, so a card may have just one.
  Ref<ShopPriceTag> gold, diamonds;
  // Populate picks between these two by ownership alone; the rarity colours the rim instead.
  Color cardBorder{0.31f, 0.37f, 0.66f, 0.8f}, ownedBorder = ui::Rgb(0xF0CF7A);
  FIELDS(ShopBuyableSlot, button, skinMaskExist, skinNotExisting, skinIcon, caption, reductionBand, offValue, frame,
         rarityRim, priceBand, priceContainer, gold, diamonds, ownedTag, cardBorder, ownedBorder)

  void Populate(Ref<Sprite> icon, bool owned, const core::ShopItemInfo* price, std::function<void()> onClick);
  // Independent of Populate, which leaves the rim as it was.
  void SetRarity(std::optional<content::CosmeticRarity> rarity);
};

}  // namespace features
