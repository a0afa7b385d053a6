#pragma once
// The server's time, by the last message that told it. Deadlines are the server's: measured with a device clock that
// runs ahead, they would be over as soon as they arrive.

#include <cmath>
#include <cstdint>
#include <optional>

#include "base/clock.h"

namespace net {

class ServerClock {
 public:
  static std::int64_t NowUtc() { return _atStart ? *_atStart + Uptime() : base::UtcMilliseconds(); }

  // A time that no clock can show is not heard. A device may have lost its own and begin with 1970.
  static void Hear(std::int64_t serverNowUtc) {
    constexpr std::int64_t century = std::int64_t{100 * 365} * 86'400'000;
    if (serverNowUtc <= 0 || serverNowUtc >= base::UtcMilliseconds() + century) return;
    bool isLate = _atStart && serverNowUtc < NowUtc();  // the message lay there while the device slept
    if (!isLate || _isDoubted) _atStart = serverNowUtc - Uptime();
    _isDoubted = false;
  }
  static void Doubt() { _isDoubted = true; }  // a new connection may lead to a server whose clock is behind
  static void Forget() { _atStart.reset(); }

 private:
  static std::int64_t Uptime() { return std::llround(base::Uptime() * 1000); }

  static inline std::optional<std::int64_t> _atStart;  // of the device, which no change of its clock disturbs
  static inline bool _isDoubted = false;
};

}  // namespace net
