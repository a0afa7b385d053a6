#include "features/shop/shop_setup.h"

#include "features/shop/purchase/purchase_confirm_popup.h"
#include "features/shop/purchase/purchase_success_popup.h"
#include "features/shop/purchase/shop_purchase_popup.h"
#include "features/shop/shop_offer_screen.h"

namespace features {

void RegisterShop() {
  using engine::Register;
  Register<ItemStage, PurchaseConfirmPopup, PurchaseSuccessPopup, ShopPayCardView, ShopPurchaseView, ShopRidozChipView>();
  engine::RegisterRecords<ShopOfferScreenSO>("windows of the shop", "");
}

}  // namespace features
