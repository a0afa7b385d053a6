#pragma once
// Shows what the player has just bought: <use template="shop/success" id="purchaseSuccess"/>

#include "features/parts.h"
#include "ui/escape/escape_router.h"

namespace features {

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
