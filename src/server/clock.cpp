/*
 * Tells the time and runs what was scheduled once it is due. Entries wait ordered by moment and
 * then by creation, and leave the queue when rung or when their timer stops.
 */
#include "server/clock.h"

#include "base/clock.h"

namespace server {

Clock::Timer& Clock::Timer::operator=(Timer other) noexcept {
  // Cancels what this timer kept before taking over the other's entry.
  Stop();
  _clock = std::exchange(other._clock, nullptr);
  _due = other._due;
  return *this;
}

void Clock::Timer::Stop() {
  if (_clock) _clock->_waiting.erase(_due);
  _clock = nullptr;
}

Clock::Clock(std::optional<std::int64_t> start)
    : _start(start.value_or(base::UtcMilliseconds())), _startUptime(base::Uptime()), _stands(start.has_value()) {}

std::int64_t Clock::Now() const {
  // Uptime is in seconds, hence the factor.
  std::int64_t passed = _stands ? 0 : static_cast<std::int64_t>((base::Uptime() - _startUptime) * 1000);
  return _start + passed + _moved;
}

Clock::Timer Clock::In(std::int64_t milliseconds, std::function<void()> what) {
  Timer::Due due{Now() + milliseconds, ++_made};
  _waiting[due] = std::move(what);
  return Timer(*this, due);
}

std::optional<std::int64_t> Clock::NextDue() const {
  return _waiting.empty() ? std::nullopt : std::optional(_waiting.begin()->first.first);
}

bool Clock::RingNext() {
  if (_waiting.empty() || _waiting.begin()->first.first > Now()) return false;
  // Taken out before it runs, so that it may schedule anew or stop its own timer.
  _waiting.extract(_waiting.begin()).mapped()();
  return true;
}

}  // namespace server
