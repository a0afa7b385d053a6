/*
 * Reads the system's clocks in ticks of 100 ns, unless a FakeClock has put its own two values in
 * their place.
 */
#include "base/clock.h"

#include <time.h>

#include <atomic>
#include <cassert>

namespace base {
namespace {

constexpr std::int64_t ticksPerSecond = 10'000'000;
constexpr std::int64_t notFaked = INT64_MIN;

std::atomic<std::int64_t> fakeUtc = notFaked, fakeUptime = 0;

std::int64_t Ticks(clockid_t clock) {
  timespec now;
  clock_gettime(clock, &now);
  // 2 s and 500 ns give 20,000,005 ticks; a rest below 100 ns is dropped.
  return now.tv_sec * ticksPerSecond + now.tv_nsec / 100;
}

}  // namespace

std::int64_t UtcTicks() {
  // Read once, so the value tested is the value returned.
  std::int64_t fake = fakeUtc;
  return fake == notFaked ? Ticks(CLOCK_REALTIME) : fake;
}

std::int64_t UtcMilliseconds() { return UtcTicks() / 10'000; }

double Uptime() {
  std::int64_t ticks = fakeUtc == notFaked ? Ticks(CLOCK_BOOTTIME) : fakeUptime.load();
  return static_cast<double>(ticks) / ticksPerSecond;
}

FakeClock::FakeClock(std::int64_t utcMilliseconds) {
  assert(fakeUtc == notFaked);
  // Set before fakeUtc, which is what switches the fake on for readers.
  fakeUptime = 0;
  fakeUtc = utcMilliseconds * 10'000;
}
FakeClock::~FakeClock() { fakeUtc = notFaked; }
void FakeClock::Advance(double seconds) {
  // The half rounds to the nearest tick.
  auto ticks = static_cast<std::int64_t>(seconds * ticksPerSecond + 0.5);
  fakeUtc += ticks;
  fakeUptime += ticks;
}

}  // namespace base
