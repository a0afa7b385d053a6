/*
 * Fills the buttons for one currency and shows the plain or the discounted one, depending on
 * DiscountPercent. Without an item, or with a list price below 1, all are hidden and the texts
 * stay as they were.
 */
#include "features/shop/purchase/price_buttons.h"

#include "base/text.h"
#include "features/shop/purchase/price.h"

namespace features {

void PriceButtons::Show(const core::ShopItemInfo* item, std::string_view currency) const {
  bool isSold = item && ListPrice(*item, currency) >= 1;
  SetActive(place, isSold);
  SetActive(plain, isSold && item->DiscountPercent <= 0);
  SetActive(discounted, isSold && item->DiscountPercent > 0);
  if (!isSold) return;

  std::string listPrice = std::to_string(ListPrice(*item, currency));
  SetText(price, listPrice);
  SetText(priceBefore, StruckThrough(listPrice));
  SetText(priceAfter, std::to_string(PriceIn(*item, currency)));
  SetText(reduction, base::Format("-{0}%", item->DiscountPercent));
}

}  // namespace features
