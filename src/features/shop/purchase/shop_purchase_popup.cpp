/*
 * Sells one shop item through a single reusable window. TryShow finds or builds the window and
 * hands it a request; Open clears what the last sale left, picks a currency and draws; OnBuy sends
 * the order and OnResult ends the sale or lets it go on. RenderPay rebuilds the payment part from
 * the request, the balance and the order, so it must run again when one of them changes. IsIdle
 * gates buying, switching currency and the server events, so that they don't disturb an order in
 * flight or a window about to close.
 */
#include "features/shop/purchase/shop_purchase_popup.h"

#include "features/parts.h"
#include "features/shop/reward_windows.h"
#include "net/account/player_profile.h"
#include "net/network_manager.h"
#include "net/wardrobe/ownership.h"
#include "ui/connection/outage.h"
#include "ui/identity/rarity_badge.h"
#include "ui/identity/rarity_unlock_popup.h"
#include "ui/loc/loc.h"
#include "ui/sound/ui_sfx.h"

namespace features {

using ui::Loc, ui::SoundManager, ui::Sounds;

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
  // The struck out price needs both a discount and a price that is really lower: 800 instead of
  // 1000 shows it, but a discount so small that the price stays the same doesn't.
  SetActive(oldAmount, item.DiscountPercent >= 1 && price < listPrice);
  ShowWhatIsLeft(BalanceOf(currency) - price, isGold);
}

// The sign of the rest picks the wording, so the sum is written without it: 500 in hand for a
// price of 800 gives -300, shown as 300 missing. A rest of exactly 0 counts as enough, as in
// CanPay.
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

Ref<Sprite> ShopPurchaseView::IconOf(ShopKind kind) const {
  switch (kind) {
    case ShopKind::Ridoz: return ridozTypeIcon;
    case ShopKind::Boat: return boatTypeIcon;
    case ShopKind::Emote: return emoteTypeIcon;
    case ShopKind::Champion:
    case ShopKind::ChampionSkin: return championTypeIcon;
    default: return kingTypeIcon;
  }
}

bool ShopPurchasePopup::TryShow(const Request& request) {
  if (!request.price || !IsAvailable()) return false;
  if (!_instance) {
    Object* window = Spawn(Look().ForDevice());
    if (!window) return false;
    // Kept inactive until Open has stored the request and turns the window on.
    window->SetActive(false);
    _instance = window->Add<ShopPurchasePopup>();
  }
  _instance->Open(request);
  return true;
}

void ShopPurchasePopup::Created() {
  _view = object().GetOrAdd<ShopPurchaseView>();
  WhenClicked(_view->closeButton, *this, &ShopPurchasePopup::Close);
  WhenClicked(_view->dimButton, *this, &ShopPurchasePopup::Close);
  WhenClicked(_view->buyButton, *this, &ShopPurchasePopup::OnBuy);
  // Bound to the window's life and not to its being enabled, so that a hidden window gets the new
  // language too.
  WhileAlive(ui::LocalizationManager::OnLanguageChanged, &ShopPurchasePopup::WriteAnew);
}

void ShopPurchasePopup::Enabled() {
  SoundManager::Sfx(&Sounds::windowOpen);
  WhileEnabled(net::NetworkManager::Instance().profile.OnCurrencyReceived, [this](int, int) {
    // Not during the closing delay: RenderPay would bring back the buy button that CloseSoon has
    // hidden.
    if (IsIdle()) RenderPay();
  });
  WhileEnabled(net::NetworkManager::Instance().ownership.OnInventoryReceived, [this](auto& pawns, auto& items) {
    // An item that turns up while no order is awaited counts as bought. During an order its own
    // callback reports the result, and during the closing delay that has already happened, so
    // IsIdle keeps one success from being told twice.
    if (IsIdle() && PurchaseOrder::HasArrived(_request.itemId, pawns, items)) OnResult(true);  // unheard until now
  });
}

// The request is stored before the window is activated, because the handlers that Enabled sets up
// read it. Stopping _closing keeps the delayed close of an earlier purchase from hiding this one.
void ShopPurchasePopup::Open(const Request& request) {
  _request = request;
  _order.Forget();
  _closing.Stop();
  object().SetActive(true);
  object().MoveLast();
  _currency = FirstCurrency();
  if (_view->stage) _view->stage->Show(request);
  RenderText();
  RenderPay();
  SetStatus("");
}

void ShopPurchasePopup::Close() {
  if (!object().IsActiveSelf() || (_order.IsWaiting() && !InMatchOrDraft())) return;
  SoundManager::Sfx(&Sounds::windowClose);
  object().SetActive(false);
}

// Prefers the first currency that the balance covers. With gold listed before diamonds, prices of
// 500 and 50, and 200 gold and 80 diamonds in hand, it picks diamonds. If none is enough, the
// first one listed is shown with what is missing.
std::string_view ShopPurchasePopup::FirstCurrency() const {
  std::vector<std::string_view> currencies = CurrenciesOf(*_request.price);
  for (std::string_view currency : currencies)
    if (CanPay(currency)) return currency;
  return currencies.empty() ? Currency::Gold : currencies.front();
}

// Replaces the words alone; the chosen currency and a running order stay as they are. Without a
// price there is nothing to rebuild from.
void ShopPurchasePopup::WriteAnew() {
  if (!_request.price) return;
  Request words = PurchaseRequestFor(_request.kind, _request.itemId, &*_request.price, _request.owner);
  _request.name = words.name;
  _request.typeLabel = words.typeLabel;
  _request.description = words.description;
  RenderText();
  RenderPay();
}

void ShopPurchasePopup::RenderText() {
  std::string type = base::Upper(_request.typeLabel);
  ShowSprite(_view->typeIcon, _request.typeIcon ? _request.typeIcon : _view->IconOf(_request.kind));
  SetText(_view->typeLabel, type);
  SetText(_view->itemName, _request.name);
  SetText(_view->description, _request.description);
  if (_view->facts) _view->facts->Show(_request.champion);
  std::string badge = _request.rarity ? ui::RarityBadge::WordsFor(_request.typeLabel, *_request.rarity) : "";
  ui::RarityBadge::AttachBelow(_view->itemName, _request.rarity, ui::BadgeSize::Medium, badge);
}

void ShopPurchasePopup::RenderPay() {
  DestroyAll(_cards);
  std::vector<std::string_view> currencies = CurrenciesOf(*_request.price);
  SetText(_view->payLabel, currencies.size() > 1 ? Loc::TOr("shop.purchase.pay_with", "Payer avec")
                                                 : Loc::TOr("shop.purchase.price", "Prix"));
  for (std::string_view currency : currencies) AddPayCard(currency);

  bool isBuying = _order.IsWaiting();
  // Too little money hides the button and shows the notice instead, while a waiting order leaves
  // the button visible but disabled.
  SetActive(_view->buyButton, CanPay(_currency));
  SetInteractable(_view->buyButton, !isBuying);
  SetText(_view->buyLabel, isBuying ? Loc::TOr("shop.purchase.buying", "ACHAT…") : Loc::TOr("shop.buy", "ACHETER"));
  SetActive(_view->insufficientRoot, !CanPay(_currency));
}

void ShopPurchasePopup::AddPayCard(std::string_view currency) {
  ShopPayCardView* card = ShowCopy(_view->payCardTemplate, _view->payCards, currency);
  if (!card) return;
  _cards.emplace_back(card);
  SetSprite(card->currencyIcon, currency == Currency::Gold ? _view->goldIcon : _view->diamondIcon);
  card->Show(*_request.price, currency, currency == _currency);
  WhenClicked(card->button, *card, [this, currency] {
    // No switching during an order, so the cards keep showing the currency it was sent with.
    if (!IsIdle()) return;
    _currency = currency;
    RenderPay();
  });
}

void ShopPurchasePopup::SetStatus(std::string_view text) {
  SetText(_view->statusText, text);
  SetActive(_view->statusText, !text.empty());
}

void ShopPurchasePopup::OnBuy() {
  if (!IsIdle() || !CanPay(_currency) || !ui::CheckOnline()) return;
  ui::UiSfx::Replace(&Sounds::purchaseClick);
  _order.Send(_request.itemId, _currency, [this](bool success) { OnResult(success); });
  // Comes after Send, since RenderPay asks the order whether it is waiting and disables the button
  // by that.
  RenderPay();
}

void ShopPurchasePopup::OnResult(bool success) {
  SoundManager::Sfx(success ? &Sounds::purchaseSuccess : &Sounds::purchaseFail);
  if (!success) {
    _order.TellFailure();
    RenderPay();
  } else if (InMatchOrDraft()) {
    Close();  // a draft's clock runs
    PurchaseOrder::TellSuccess();
  } else if (ui::RarityUnlockPopup::IsAvailable()) {
    // Close only hides the window, so _request can still be read for the next popup.
    Close();
    ui::RarityUnlockPopup::ShowUnranked({.Known = true,
                                         .Icon = _request.splash ? _request.splash : _request.icon,
                                         .Name = _request.name,
                                         .TypeLabel = _request.typeLabel,
                                         .Rarity = _request.rarity});
  } else {
    SetStatus(Loc::TOr("shop.purchase.done", "Acheté ! Il t'attend dans ta collection."));
    _closing = Start(CloseSoon());
  }
}

Sequence ShopPurchasePopup::CloseSoon() {
  SetActive(_view->buyButton, false);
  co_await engine::RealSeconds(1.1);
  Close();
}

}  // namespace features
