/*
 * Reads prices and balances by currency, and fills the price buttons from them. The list price
 * decides whether something is sold for a currency at all; the discounted price only decides what
 * is paid.
 */
#include "features/owned/purchase/price.h"

#include "base/text.h"
#include "net/account/player_profile.h"
#include "net/network_manager.h"

namespace features {

int ListPrice(const core::ShopItemInfo& item, std::string_view currency) {
  return currency == Currency::Diamonds ? item.PriceDiamonds : item.PriceGold;
}

int PriceIn(const core::ShopItemInfo& item, std::string_view currency) {
  int discounted = currency == Currency::Diamonds ? item.FinalPriceDiamonds : item.FinalPriceGold;
  // A final price of 0 means that none was given: a list price of 500 with a final price of 400
  // costs 400, with 0 it costs 500.
  return discounted > 0 ? discounted : ListPrice(item, currency);
}

std::vector<std::string_view> CurrenciesOf(const core::ShopItemInfo& item) {
  std::vector<std::string_view> currencies;
  for (std::string_view currency : {Currency::Gold, Currency::Diamonds})
    if (ListPrice(item, currency) > 0) currencies.push_back(currency);
  return currencies;
}

int BalanceOf(std::string_view currency) {
  net::NetworkManager& network = net::NetworkManager::Instance();
  return currency == Currency::Diamonds ? network.profile.Cached().Diamonds : network.profile.Cached().Gold;
}

std::string GroupedAmount(std::int64_t amount) {
  // A double holds whole numbers exactly up to 2^53.
  return base::FormatNumber(static_cast<double>(amount), "N0", {.group = " "});
}

std::string StruckThrough(std::string_view text) { return base::Format("<s>{0}</s>", text); }

void PriceButtons::Show(const core::ShopItemInfo* item, std::string_view currency) const {
  // `isSold` also guards the reads of `item` below, which may be null. At most one of the two
  // buttons shows: a discount of 20 gives the reduced one with "-20%".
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
