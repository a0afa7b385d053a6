/*
 * Shows what a purchase costs and what would be left, and passes a confirmed choice on to whoever
 * asked. `AskFirst()` wraps the purchase in a callback, `Show()` keeps it, and `Confirm()` hands
 * it over once.
 */
#include "features/owned/purchase/purchase_popups.h"

#include "features/parts.h"
#include "net/network_manager.h"
#include "net/wardrobe/ownership.h"
#include "ui/loc/loc.h"

namespace features {

void PurchaseConfirmPopup::Created() {
  WhenClicked(buyButton, *this, &PurchaseConfirmPopup::Confirm);
  // A separate root starts hidden; the popup's own object is left as it is.
  if (root != &object()) SetActive(root, false);
}

void PurchaseConfirmPopup::AskFirst(Ref<PurchaseConfirmPopup> popup, std::string_view itemId, Ref<Sprite> icon,
                                    std::string_view currency, OnConfirm buy) {
  const core::ShopItemInfo* item = net::NetworkManager::Instance().ownership.PriceFor(itemId);
  if (!popup || !item) return buy(std::string(currency));
  auto confirmed = [popup, buy = std::move(buy)](const std::string& chosen) {
    // Hidden first, so the popup is already closed when the purchase starts.
    popup->Hide();
    buy(chosen);
  };
  popup->Show(item, icon, BalanceOf(Currency::Gold), BalanceOf(Currency::Diamonds), confirmed, currency);
}

void PurchaseConfirmPopup::Show(const core::ShopItemInfo* item, Ref<Sprite> icon, int currentGold, int currentDiamonds,
                                OnConfirm onConfirm, std::string_view currency) {
  if (!item) return;
  bool isGold = currency != Currency::Diamonds;
  _onConfirm = std::move(onConfirm);
  // A view of a constant, not of the argument, whose text may be gone by the time of the click.
  _currency = isGold ? Currency::Gold : Currency::Diamonds;
  ShowSprite(imagePurchase, icon);

  // With 300 gold and a price of 450, `left` is -150: the negative colour and the "impossible"
  // parts show. A rest of exactly 0 can still be bought.
  int price = PriceIn(*item, _currency), left = (isGold ? currentGold : currentDiamonds) - price;
  Ref<Text> leftText = isGold ? goldSoldeAfter : diamantSoldeAfter;
  SetActive(goldAchat, isGold);
  SetActive(diamantAchat, !isGold);
  SetText(isGold ? goldPrix : diamantPrix, std::to_string(price));
  SetText(leftText, ui::Loc::T("shop.new_balance", left));
  SetColor(leftText, left < 0 ? soldeNegativeColor : soldeColor);

  SetActive(titlePossible, left >= 0);
  SetActive(buyButton, left >= 0);
  SetActive(titleImpossible, left < 0);
  SetActive(buttonImpossible, left < 0);
  SetActive(Root(), true);
}

void PurchaseConfirmPopup::Confirm() {
  // Taken out before the call, so a second click finds nothing, and `Hide()` can clear the member
  // while the callback runs.
  if (OnConfirm confirmed = std::exchange(_onConfirm, nullptr)) confirmed(std::string(_currency));
}

void PurchaseConfirmPopup::Hide() {
  _onConfirm = nullptr;
  SetActive(Root(), false);
}

}  // namespace features
