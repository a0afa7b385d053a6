/*
 * Draws one currency's card: its colours tell whether it is chosen, its amounts what the item
 * costs, and its last line what the purchase would leave. Any currency but gold is drawn as
 * diamonds.
 */
#include "features/shop/purchase/shop_pay_card_view.h"

#include "ui/loc/loc.h"

namespace features {

using ui::Loc;

void ShopPayCardView::Show(const core::ShopItemInfo& item, std::string_view currency, bool isChosen) {
  bool isGold = currency == Currency::Gold;
  Color accent = isGold ? goldBorder : diamondBorder;
  SetColor(background, !isChosen ? idleFill : isGold ? goldFill : diamondFill);
  SetColor(border, isChosen ? accent : idleBorder);
  SetColor(radioRing, isChosen ? accent : idleBorder);
  SetColor(radioDot, accent);
  SetActive(radioDot, isChosen);

  int price = PriceIn(item, currency), listPrice = ListPrice(item, currency);
  SetText(amount, GroupedAmount(price));
  SetText(oldAmount, StruckThrough(GroupedAmount(listPrice)));
  // Needs a real difference too, so a discount that doesn't lower the price shows no struck-out
  // amount.
  SetActive(oldAmount, item.DiscountPercent >= 1 && price < listPrice);
  ShowWhatIsLeft(BalanceOf(currency) - price, isGold);
}

// A negative value is the sum still missing. With 500 in hand and a price of 750, left is -250 and
// the card shows 250 as missing; with 1000 it shows 250 as the balance afterwards.
void ShopPayCardView::ShowWhatIsLeft(int left, bool isGold) {
  std::string sum = GroupedAmount(std::abs(left));
  if (left < 0) {
    SetText(afterLabel, Loc::TOr("shop.purchase.missing", "Il te manque"));
    SetText(afterValue, isGold ? Loc::TOr("shop.purchase.missing_gold", "{0} or", sum)
                               : Loc::TOr("shop.purchase.missing_diamonds", "{0} diamants", sum));
  } else {
    SetText(afterLabel, Loc::TOr("shop.purchase.after", "Solde après"));
    SetText(afterValue, sum);
  }
  SetColor(afterLabel, left < 0 ? poorText : mutedText);
  SetColor(afterValue, left < 0 ? poorText : isGold ? goldBorder : diamondBorder);
}

}  // namespace features
