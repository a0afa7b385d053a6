#pragma once
// Keeps back what would tell how a game ended while the board still plays the turn that ends it.

#include <deque>

#include "base/json.h"

namespace match {

class HeldMessages {
 public:
  static constexpr double MaxIdleHoldSeconds = 75;
  struct HeldMessage {
    std::string Type;
    base::Json Json;
    double At = 0;  // real seconds
  };

  bool TryHold(const std::string& type, const base::Json& json);
  std::optional<HeldMessage> TakeDue();  // the oldest, if its time has come

 private:
  std::deque<HeldMessage> _held;
};

}  // namespace match
