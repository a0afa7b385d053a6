#pragma once
// One purchase on its way to the server and back. It is sent again where the server asks for that and with each new
// connection, and it fails when no answer comes.
//
//   PurchaseOrder _order{*this};
//   if (ui::CheckOnline()) _order.Send(itemId, Currency::Gold, [this](bool success) { ... });

#include "features/common.h"

namespace features {

class PurchaseOrder {
 public:
  static constexpr int MaxRetries = 3;
  static constexpr float PatienceSeconds = 20;
  using Done = std::function<void(bool success)>;

  explicit PurchaseOrder(Component& owner) : _owner(owner) {}

  void TellFailure() const;  // why the last one failed

  bool IsWaiting() const { return static_cast<bool>(_done); }
  const std::string& ItemId() const { return _itemId; }
  void Send(std::string_view itemId, std::string_view currency, Done done);
  void Forget();  // nobody is told how it ends

 private:
  void Hear(bool success, const std::string& itemId, bool shouldRetry);
  void Ask();
  void End(bool success);
  Sequence GiveUp();

  Component& _owner;
  std::string _itemId, _currency;
  int _retries = 0;
  bool _isRefused = false;
  Done _done;
  engine::SequenceHandle _patience;
};

}  // namespace features
