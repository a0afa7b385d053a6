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

  // How far the end of the match is told: the panels over the board know it.
  using Question = bool (*)();
  static inline Question isEndPending = [] { return false; }, isEndShown = isEndPending;

  bool TryHold(const std::string& type, const base::Json& json);
  std::optional<HeldMessage> TakeDue();  // the oldest, if its time has come

 private:
  std::deque<HeldMessage> _held;
};

}  // namespace match
