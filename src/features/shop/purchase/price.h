#pragma once
// What things cost, and what the player has to pay with.

#include <string>
#include <string_view>
#include <vector>

#include "core/model/server_records.h"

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

}  // namespace features
