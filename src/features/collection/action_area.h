#pragma once
// What the player can do with the champion and the skin that are looked at: wear, place or buy them.

#include "content/pawns/pawn_so.h"
#include "features/owned/purchase/price.h"
#include "features/owned/purchase/purchase_order.h"
#include "features/owned/purchase/purchase_popups.h"

namespace features {

// Sells the champion or the skin that is looked at, for gold or for diamonds.
class CollectionBuyButtons : public Component {
 public:
  PriceButtons gold, diamonds;
  FIELDS(CollectionBuyButtons, gold, diamonds)

  Ref<PurchaseConfirmPopup> purchaseConfirmPopup;  // the page's; it does without them
  Ref<PurchaseSuccessPopup> purchaseSuccessPopup;

  void Show(base::Name itemId, content::SpriteId icon);
  void Abandon();  // the page is left

  void BuyWithGold() { Buy(Currency::Gold); }
  void BuyWithDiamonds() { Buy(Currency::Diamonds); }
  OPERATIONS(CollectionBuyButtons, BuyWithGold, BuyWithDiamonds)

 private:
  void Buy(std::string_view currency);
  void StartPurchase(base::Name itemId, Ref<Sprite> icon, std::string_view currency);

  base::Name _itemId;
  content::SpriteId _icon;
  PurchaseOrder _order{*this};
};

// Shows what is possible in this case.
class CollectionActions : public Component {
 public:
  enum class Case { None, Equipped, Equip, Place, NotForSale, BuySkin, FreeChampion, LockedChampion, Offline };

  Ref<Object> selectSkinButton, selectedSkinButton, placeButton, lockedChampionButton, freeRotationBanner;
  Ref<Text> placeButtonLabel, lockedChampionTitle, lockedChampionText, freeRotationTitle, freeRotationText;
  Ref<Text> buySectionLabel, actionHintText;
  Ref<CollectionBuyButtons> buyButtons;
  FIELDS(CollectionActions, selectSkinButton, selectedSkinButton, placeButton, lockedChampionButton, freeRotationBanner,
         placeButtonLabel, lockedChampionTitle, lockedChampionText, freeRotationTitle, freeRotationText,
         buySectionLabel, actionHintText, buyButtons)

  void Show(const content::PawnSO* champion, const content::SkinSO* skin, int throneSlot);  // -1: for matches
  Case Shown() const { return _case; }

 private:
  Case Decide(const content::PawnSO& champion, const content::SkinSO& skin, bool isForThrone) const;
  void ShowTexts(const content::PawnSO& champion, int throneSlot);
  void ShowOffer(const content::PawnSO& champion, const content::SkinSO& skin);

  Case _case = Case::None;
};

}  // namespace features
