#pragma once
// The server's time, by the last message that told it. Deadlines are the server's: measured with a device clock that
// runs ahead, they would be over as soon as they arrive.

#include <cstdint>

#include "base/clock.h"

namespace net {

class ServerClock {
 public:
  static std::int64_t NowUtc() { return base::UtcMilliseconds() + _offsetMs; }  // the device's, until one has

  // A time that no clock can show is not heard. A device may have lost its own and begin with 1970.
  static void Hear(std::int64_t serverNowUtc) {
    constexpr std::int64_t century = std::int64_t{100 * 365} * 86'400'000;
    if (serverNowUtc > 0 && serverNowUtc < base::UtcMilliseconds() + century)
      _offsetMs = serverNowUtc - base::UtcMilliseconds();
  }
  static void Forget() { _offsetMs = 0; }

 private:
  static inline std::int64_t _offsetMs = 0;
};

}  // namespace net
