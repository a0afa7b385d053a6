#pragma once
// What time it is. Frames have clocks of their own in the engine.

#include <cstdint>

namespace base {

std::int64_t UtcMilliseconds();  // since 1970
std::int64_t UtcTicks();         // the same in units of 100 ns
double Uptime();                 // seconds from any start; never set back, and runs on while the device sleeps

// Stands in for all clocks while it lives, for tests and for pictures of a given moment.
class FakeClock {
 public:
  explicit FakeClock(std::int64_t utcMilliseconds);
  ~FakeClock();
  FakeClock(const FakeClock&) = delete;
  void Advance(double seconds);
};

}  // namespace base
