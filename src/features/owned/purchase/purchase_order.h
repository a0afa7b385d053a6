#pragma once
// One purchase on its way to the server and back. It is sent again where the server asks for that and with each new
// connection, and it fails when no answer comes.
//
//   PurchaseOrder _order{*this};
//   if (ui::CheckOnline()) _order.Send(itemId, Currency::Gold, [this](bool success) { ... });

#include "features/common.h"
#include "net/connection/until_answered.h"

namespace features {

class PurchaseOrder {
 public:
  static constexpr int MaxRetries = 3;
  static constexpr float PatienceSeconds = 20;
  using Done = std::function<void(bool success)>;

  explicit PurchaseOrder(Component& owner) : _owner(owner) {}

  void TellFailure() const;  // why the last one failed
  static void TellSuccess();  // in a word, where a window would cover a draft
  using Ids = std::vector<std::string>;
  static bool HasArrived(std::string_view itemId, const Ids& pawns, const Ids& items);  // as an inventory says

  bool IsWaiting() const { return static_cast<bool>(_done); }
  const std::string& ItemId() const { return _order.itemId; }
  void Send(std::string_view itemId, std::string_view currency, Done done);
  void Forget();  // nobody is told how it ends

 private:
  void Hear(bool success, const std::string& itemId, bool shouldRetry);
  void Ask();
  void End(bool success);
  Sequence GiveUp();

  struct Order {
    std::string userId, itemId, currency;
    FIELDS(Order, userId, itemId, currency)
  };

  Component& _owner;
  Order _order;
  std::optional<net::UntilAnswered<Order>> _underWay;
  int _retries = 0;
  bool _isRefused = false;
  Done _done;
  engine::SequenceHandle _patience;
};

}  // namespace features
