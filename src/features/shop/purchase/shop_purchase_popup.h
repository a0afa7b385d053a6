#pragma once
// The window in which one item is bought, for gold or for diamonds.
//
//   if (!ShopPurchasePopup::TryShow(PurchaseRequestFor(ShopKind::Boat, boatId, price))) ...

#include "features/shop/purchase/item_stage.h"
#include "features/shop/purchase/purchase_order.h"
#include "features/shop/purchase/shop_pay_card_view.h"
#include "features/shop/shop_offer_screen.h"
#include "ui/escape/escape_router.h"
#include "ui/widgets/champion_facts.h"

namespace features {

struct ShopPurchaseView : ui::ClosableView {
  Ref<Button> dimButton, buyButton;
  Ref<ItemStage> stage;
  Ref<Picture> typeIcon;
  Ref<Text> typeLabel, itemName, description, payLabel, buyLabel, statusText;
  Ref<ui::ChampionFacts> facts;
  Ref<Object> payCards, insufficientRoot;
  Ref<ShopPayCardView> payCardTemplate;
  Ref<Sprite> kingTypeIcon, ridozTypeIcon, boatTypeIcon, emoteTypeIcon, championTypeIcon, goldIcon, diamondIcon;
  FIELDS_AFTER(ui::ClosableView, ShopPurchaseView, dimButton, stage, typeIcon, typeLabel, itemName, description, facts,
               payLabel, payCards, payCardTemplate, buyButton, buyLabel, insufficientRoot, statusText, kingTypeIcon,
               ridozTypeIcon, boatTypeIcon, emoteTypeIcon, championTypeIcon, goldIcon, diamondIcon)

  Ref<Sprite> IconOf(ShopKind kind) const;
};

class ShopPurchasePopup : public Component {
 public:
  using Kind = ShopKind;
  using Request = PurchaseRequest;

  static content::Layouts Look() {
    return content::Layouts::Of(&ShopOfferScreenSO::purchasePrefab, &ShopOfferScreenSO::purchasePrefabMobile);
  }
  static bool IsAvailable() { return static_cast<bool>(Look()); }
  static bool TryShow(const Request& request);  // false without a price, or without a window
  static std::string Fmt(std::int64_t amount) { return GroupedAmount(amount); }

  void Close();  // not while the server's answer is awaited

  void Created() override;
  void Enabled() override;

 private:
  void Open(const Request& request);
  std::string_view FirstCurrency() const;
  bool CanPay(std::string_view currency) const { return BalanceOf(currency) >= PriceIn(*_request.price, currency); }
  bool IsIdle() const { return !_order.IsWaiting() && !_closing.IsRunning(); }
  void RenderText();
  void RenderPay();
  void AddPayCard(std::string_view currency);
  void SetStatus(std::string_view text);
  void OnBuy();
  void OnResult(bool success);
  Sequence CloseSoon();

  static inline Ref<ShopPurchasePopup> _instance;  // goes with its scene
  Ref<ShopPurchaseView> _view;
  Request _request;
  std::string_view _currency = Currency::Gold;
  std::vector<Ref<ShopPayCardView>> _cards;
  PurchaseOrder _order{*this};
  engine::SequenceHandle _closing;
};

}  // namespace features
