#pragma once
// What things cost, what the player has to pay with, and the buttons that say so.

#include <string>
#include <string_view>
#include <vector>

#include "core/model/server_records.h"
#include "features/common.h"

namespace features {

struct Currency {  // as the server spells them; whatever is not diamonds is gold
  static constexpr std::string_view Gold = "GOLD", Diamonds = "DIAMONDS";
};

int ListPrice(const core::ShopItemInfo& item, std::string_view currency);  // 0: not sold for that
int PriceIn(const core::ShopItemInfo& item, std::string_view currency);    // after the discount
std::vector<std::string_view> CurrenciesOf(const core::ShopItemInfo& item);
int BalanceOf(std::string_view currency);  // as last heard; 0 without a connection

std::string GroupedAmount(std::int64_t amount);  // "12 500"
std::string StruckThrough(std::string_view text);

// The two buttons that buy something for one currency, at its full price or with a discount: "shop/price_buttons".
struct PriceButtons {
  Ref<Object> place, plain, discounted;
  Ref<Text> price, priceAfter, priceBefore, reduction;
  FIELDS(PriceButtons, place, plain, discounted, price, priceAfter, priceBefore, reduction)

  void Show(const core::ShopItemInfo* item, std::string_view currency) const;  // neither, where it isn't sold for that
};

}  // namespace features
