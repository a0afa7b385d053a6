#pragma once
// Sells the champion or the skin that is looked at, for gold or for diamonds.

#include "content/pawns/pawn_so.h"
#include "features/shop/purchase/price.h"
#include "features/shop/purchase/purchase_order.h"
#include "features/shop/purchase/purchase_popups.h"

namespace features {

class CollectionBuyButtons : public Component {
 public:
  PriceButtons gold, diamonds;
  FIELDS(CollectionBuyButtons, gold, diamonds)

  Ref<PurchaseConfirmPopup> purchaseConfirmPopup;  // the page's; it does without them
  Ref<PurchaseSuccessPopup> purchaseSuccessPopup;

  void SetCatalogue(const std::vector<core::ShopItemInfo>& items);
  bool IsKnownNotForSale(base::Name itemId) const;  // not before the server has sent its catalogue

  void Show(base::Name itemId, content::SpriteId icon);
  void Abandon();  // the page is left

  void BuyWithGold() { Buy(Currency::Gold); }
  void BuyWithDiamonds() { Buy(Currency::Diamonds); }
  OPERATIONS(CollectionBuyButtons, BuyWithGold, BuyWithDiamonds)

 private:
  const core::ShopItemInfo* PriceFor(base::Name itemId) const;
  void Buy(std::string_view currency);
  void StartPurchase(base::Name itemId, Ref<Sprite> icon, std::string_view currency);

  std::map<std::string, core::ShopItemInfo> _shopItems;
  base::Name _itemId;
  content::SpriteId _icon;
  PurchaseOrder _order{*this};
};

}  // namespace features
