#pragma once
// The two buttons that buy something for one currency, at its full price or with a discount: "shop/price_buttons".

#include "core/model/server_records.h"
#include "features/common.h"

namespace features {

struct PriceButtons {
  Ref<Object> place, plain, discounted;
  Ref<Text> price, priceAfter, priceBefore, reduction;
  FIELDS(PriceButtons, place, plain, discounted, price, priceAfter, priceBefore, reduction)

  void Show(const core::ShopItemInfo* item, std::string_view currency) const;  // neither, where it isn't sold for that
};

}  // namespace features
