/*
 * Carries one purchase from sending to a single call of `_done`. An answer leads to success,
 * another try, or a refusal that the next inventory decides; silence ends it through `GiveUp()`.
 * `_done` doubles as the sign that an order is waiting.
 */
#include "features/owned/purchase/purchase_order.h"

#include "net/economy/economy_channel.h"
#include "net/network_manager.h"
#include "net/wardrobe/ownership.h"
#include "ui/connection/outage.h"
#include "ui/loc/loc.h"
#include "ui/notice/error_toast.h"

namespace features {

using net::NetworkManager, ui::Loc;

void PurchaseOrder::TellFailure() const {
  // A refusal gets its own message; otherwise no answer came, and that is told only if
  // `CheckOnline()` agrees.
  if (_isRefused)
    ui::ErrorToast::ShowMessage(
        Loc::TOr("toast.title.purchase", "Achat impossible"),
        Loc::TOr("shop.purchase.failed", "L'achat n'a pas pu aboutir. Réessaie dans un instant."), false);
  else if (ui::CheckOnline()) ui::ErrorToast::ShowMessage(ui::NoAnswer());
}

void PurchaseOrder::TellSuccess() {
  ui::ErrorToast::ShowMessage({}, Loc::TOr("shop.purchase.done", "Acheté ! Il t'attend dans ta collection."), false);
}

bool PurchaseOrder::HasArrived(std::string_view itemId, const Ids& pawns, const Ids& items) {
  return std::ranges::count(pawns, itemId) || std::ranges::count(items, itemId);
}

void PurchaseOrder::Send(std::string_view itemId, std::string_view currency, Done done) {
  NetworkManager& network = NetworkManager::Instance();
  auto order = [&economy = network.economy](const Order& one) { economy.PurchaseItem(one.itemId, one.currency); };
  _order = {.itemId = std::string(itemId), .currency = std::string(currency)};
  _retries = 0;
  _isRefused = false;
  _done = std::move(done);
  auto hear = [this](bool success, auto& id, auto&, bool shouldRetry, int, int) { Hear(success, id, shouldRetry); };
  auto judge = [this](auto& pawns, auto& items) {
    // Inventories that come before a refusal decide nothing.
    if (_isRefused) End(HasArrived(_order.itemId, pawns, items));
  };
  _owner.WhileAlive(network.economy.OnPurchaseResult, hear, "order's answer");
  _owner.WhileAlive(network.ownership.OnInventoryReceived, judge, "order's judge");
  _underWay.emplace(network.sender, net::UntilAnswered<Order>::Kind{.send = order});
  Ask();
}

// `_isRefused` stays as it is, for `TellFailure()` reads it after the end.
void PurchaseOrder::Forget() {
  _done = nullptr;
  _patience.Stop();
  _underWay.reset();
}

void PurchaseOrder::Ask() {
  // Each try gets the full patience again.
  _patience.Restart(_owner, GiveUp());
  _underWay->Send(_order);
}

// An order that is refused may have gone through before, and its answer got lost. The inventory knows.
void PurchaseOrder::Hear(bool success, const std::string& itemId, bool shouldRetry) {
  if (!IsWaiting() || itemId != _order.itemId) return;
  // Answered, so it must not be sent again with a new connection.
  _underWay->ForgetAll();
  if (success) return End(true);
  // With `MaxRetries` at 3, an order is asked for at most four times here: once, then three
  // retries.
  if (shouldRetry && _retries++ < MaxRetries) return Ask();
  // The patience keeps running, so an inventory that never comes ends in failure too.
  _isRefused = true;
  NetworkManager::Instance().ownership.GetInventory();
}

void PurchaseOrder::End(bool success) {
  // Copied because `Forget()` clears it. The callback runs last, when the order is free for
  // another `Send()`.
  Done done = _done;
  Forget();
  if (done) done(success);
}

Sequence PurchaseOrder::GiveUp() {
  co_await engine::RealSeconds(PatienceSeconds);
  End(false);
}

}  // namespace features
