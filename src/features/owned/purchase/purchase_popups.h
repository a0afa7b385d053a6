#pragma once
// The plain popups around a purchase: before it, and after it.

#include "features/common.h"
#include "features/owned/purchase/price.h"
#include "features/parts.h"
#include "ui/escape/escape_router.h"

namespace features {

// Asks whether one item is to be bought for one currency. Whoever shows it sends the purchase.
//
//   <use template="shop/confirm" id="purchaseConfirm"/>
class PurchaseConfirmPopup : public ui::ClosableView {
 public:
  using OnConfirm = std::function<void(const std::string& currency)>;

  Ref<Object> root;  // none: its own object
  Ref<Picture> imagePurchase;
  Ref<Object> goldAchat, diamantAchat, titlePossible, titleImpossible, buttonImpossible;
  Ref<Text> goldPrix, goldSoldeAfter, diamantPrix, diamantSoldeAfter;
  Ref<Button> buyButton;
  Color soldeColor, soldeNegativeColor{0.9f, 0.25f, 0.25f, 1};
  FIELDS_AFTER(ui::ClosableView, PurchaseConfirmPopup, (root, MayMiss), imagePurchase, goldAchat, goldPrix,
               goldSoldeAfter, diamantAchat, diamantPrix, diamantSoldeAfter, titlePossible, titleImpossible, buyButton,
               buttonImpossible, soldeColor, soldeNegativeColor)

  static int FinalGold(const core::ShopItemInfo& item) { return PriceIn(item, Currency::Gold); }
  static int FinalDiamonds(const core::ShopItemInfo& item) { return PriceIn(item, Currency::Diamonds); }

  // Without a popup, or without a price to show, it is bought at once.
  static void AskFirst(Ref<PurchaseConfirmPopup> popup, std::string_view itemId, Ref<Sprite> icon,
                       std::string_view currency, OnConfirm buy);
  void Show(const core::ShopItemInfo* item, Ref<Sprite> icon, int currentGold, int currentDiamonds, OnConfirm onConfirm,
            std::string_view currency);
  void Confirm();
  void Hide();
  OPERATIONS(PurchaseConfirmPopup, Hide)

  void Created() override;

 private:
  Part Root() { return root ? Part(root) : Part(object()); }

  OnConfirm _onConfirm;
  std::string_view _currency = Currency::Gold;
};

// Shows what the player has just bought: <use template="shop/success" id="purchaseSuccess"/>
class PurchaseSuccessPopup : public ui::ClosableView {
 public:
  Ref<Object> root;  // none: its own object
  Ref<Picture> imagePurchase;
  FIELDS_AFTER(ui::ClosableView, PurchaseSuccessPopup, (root, MayMiss), imagePurchase)

  void Show(Ref<Sprite> icon) {
    ShowSprite(imagePurchase, icon);
    SetActive(Root(), true);
  }
  void Hide() { SetActive(Root(), false); }
  OPERATIONS(PurchaseSuccessPopup, Hide)

  void Created() override {
    if (root != &object()) SetActive(root, false);
  }

 private:
  Part Root() { return root ? Part(root) : Part(object()); }
};

}  // namespace features
