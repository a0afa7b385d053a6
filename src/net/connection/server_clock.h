#pragma once
// The server's time, by the last message that told it. Deadlines are the server's: measured with a device clock that
// runs ahead, they would be over as soon as they arrive.

#include <cstdint>

#include "base/clock.h"

namespace net {

class ServerClock {
 public:
  static std::int64_t NowUtc() { return base::UtcMilliseconds() + _offsetMs; }  // the device's, until one has

  static void Hear(std::int64_t serverNowUtc) {
    if (serverNowUtc > 0) _offsetMs = serverNowUtc - base::UtcMilliseconds();
  }
  static void Forget() { _offsetMs = 0; }

 private:
  static inline std::int64_t _offsetMs = 0;
};

}  // namespace net
