#include "features/owned/purchase/purchase_order.h"

#include "net/connection/connection.h"
#include "net/economy/economy_channel.h"
#include "net/network_manager.h"
#include "ui/loc/loc.h"
#include "ui/notice/error_toast.h"

namespace features {

using net::NetworkManager, ui::Loc;

bool PurchaseOrder::CheckOnline() {
  if (NetworkManager::Instance().IsConnected()) return true;
  ui::ErrorToast::ShowMessage(Loc::TOr("toast.title.offline", "Connexion perdue"),
                              Loc::TOr("shop.purchase.offline", "Connexion perdue, réessaie."));
  return false;
}

void PurchaseOrder::TellFailure() {
  ui::ErrorToast::ShowMessage(
      Loc::TOr("toast.title.purchase", "Achat impossible"),
      Loc::TOr("shop.purchase.failed", "L'achat n'a pas pu aboutir. Réessaie dans un instant."), false);
}

void PurchaseOrder::Send(std::string_view itemId, std::string_view currency, Done done) {
  NetworkManager& network = NetworkManager::Instance();
  _itemId = itemId;
  _currency = currency;
  _retries = 0;
  _done = std::move(done);
  auto hear = [this](bool success, auto& id, auto&, bool shouldRetry, int, int) { Hear(success, id, shouldRetry); };
  _owner.WhileAlive(network.economy.OnPurchaseResult, hear, "order's answer");
  _owner.WhileAlive(
      network.connection.OnDisconnected, [this] { End(false); }, "order's loss");
  Ask();
}

void PurchaseOrder::Forget() {
  _done = nullptr;
  _patience.Stop();
}

void PurchaseOrder::Ask() {
  _patience.Restart(_owner, GiveUp());
  NetworkManager::Instance().economy.PurchaseItem(_itemId, _currency);
}

void PurchaseOrder::Hear(bool success, const std::string& itemId, bool shouldRetry) {
  if (!IsWaiting() || itemId != _itemId) return;
  if (shouldRetry && _retries++ < MaxRetries) Ask();
  else End(success);
}

void PurchaseOrder::End(bool success) {
  Done done = _done;
  Forget();
  if (done) done(success);
}

Sequence PurchaseOrder::GiveUp() {
  co_await engine::RealSeconds(PatienceSeconds);
  End(false);
}

}  // namespace features
