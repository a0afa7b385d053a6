/*
 * Splits a purchase into a card for each currency, a view that holds the parts of the layout, and
 * a popup that owns the request, the order and the chosen currency. Callers go through the static
 * TryShow; the popup then copies the pay cards and passes them the price. Whether the player can
 * pay, or the window is free to act, is worked out anew at each question and not stored, so there
 * is no flag to keep in step.
 */
#pragma once
// The window in which one item is bought, for gold or for diamonds.
//
//   if (!ShopPurchasePopup::TryShow(PurchaseRequestFor(ShopKind::Boat, boatId, price))) ...

#include "features/common.h"
#include "features/owned/purchase/price.h"
#include "features/owned/purchase/purchase_order.h"
#include "features/shop/purchase/item_stage.h"
#include "features/shop/shop_offer_screen.h"
#include "ui/escape/escape_router.h"
#include "ui/style/rgb.h"
#include "ui/widgets/champion_facts.h"

namespace features {

// One of the currencies that an item may be paid with: its price, and what is left afterwards.
struct ShopPayCardView : Component {
  Ref<Button> button;
  Ref<Graphic> background, border, radioRing, radioDot;
  Ref<Picture> currencyIcon;
  Ref<Text> amount, oldAmount, afterLabel, afterValue;
  Color idleFill = ui::Rgb(0x141830), idleBorder = ui::Rgb(0x3A3F5C);
  // The gold and diamond border colours also paint the radio dot and the balance that would
  // remain, so a change here shows in those places too.
  Color goldFill = ui::Rgb(0x2E2610), goldBorder = ui::Rgb(0xD4A64F);
  Color diamondFill = ui::Rgb(0x0F3036), diamondBorder = ui::Rgb(0x33AFB2);
  Color poorText = ui::Rgb(0xFF8FA3), mutedText = ui::Rgb(0xB9B3D9);
  FIELDS(ShopPayCardView, button, background, border, radioRing, radioDot, currencyIcon, amount, oldAmount, afterLabel,
         afterValue, idleFill, idleBorder, goldFill, goldBorder, diamondFill, diamondBorder, poorText, mutedText)

  void Show(const core::ShopItemInfo& item, std::string_view currency, bool isChosen);

 private:
  void ShowWhatIsLeft(int left, bool isGold);
};

// The close button comes from ui::ClosableView. payCardTemplate is copied into payCards, once for
// each currency of the item.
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

  void Close();  // not while the server's answer is awaited, unless a draft begins

  void Created() override;
  void Enabled() override;

 private:
  void Open(const Request& request);
  std::string_view FirstCurrency() const;
  // A balance equal to the price is enough: 500 for a price of 500 leaves 0. The request must have
  // a price, which TryShow checks before it opens the window.
  bool CanPay(std::string_view currency) const { return BalanceOf(currency) >= PriceIn(*_request.price, currency); }
  // False while an order awaits its answer, and during the short delay between a purchase and the
  // closing of the window.
  bool IsIdle() const { return !_order.IsWaiting() && !_closing.IsRunning(); }
  void WriteAnew();
  void RenderText();
  void RenderPay();
  void AddPayCard(std::string_view currency);
  void SetStatus(std::string_view text);
  void OnBuy();
  void OnResult(bool success);
  Sequence CloseSoon();

  // TryShow tests this at each call and builds a new window when it is empty.
  static inline Ref<ShopPurchasePopup> _instance;  // goes with its scene
  Ref<ShopPurchaseView> _view;
  Request _request;
  // A view that doesn't own its text, so the currency names stored here must outlive it.
  std::string_view _currency = Currency::Gold;
  std::vector<Ref<ShopPayCardView>> _cards;
  PurchaseOrder _order{*this};
  engine::SequenceHandle _closing;
};

}  // namespace features
