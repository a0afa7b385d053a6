#pragma once
// The server's time, and what is to happen when.

#include <cstdint>
#include <functional>
#include <map>
#include <optional>

namespace server {

inline constexpr std::int64_t minute = 60'000, day = 24 * 60 * minute;  // in its milliseconds

class Clock {
 public:
  // Keeps something that is to happen; without it nothing does.
  class Timer {
   public:
    Timer() = default;
    Timer(const Timer&) {}  // a copied owner starts without
    Timer(Timer&& other) noexcept : _clock(std::exchange(other._clock, nullptr)), _due(other._due) {}
    Timer& operator=(Timer other) noexcept;
    ~Timer() { Stop(); }
    void Stop();
    explicit operator bool() const { return _clock && _clock->_waiting.contains(_due); }

   private:
    friend class Clock;
    using Due = std::pair<std::int64_t, std::uint64_t>;  // the moment, and the order in which they were made
    Timer(Clock& clock, Due due) : _clock(&clock), _due(due) {}
    Clock* _clock = nullptr;
    Due _due;
  };

  explicit Clock(std::optional<std::int64_t> start = {});  // with a start, time stands still between moves

  std::int64_t Now() const;  // Unix milliseconds
  void Move(std::int64_t milliseconds) { _moved += milliseconds; }
  [[nodiscard]] Timer In(std::int64_t milliseconds, std::function<void()> what);
  std::optional<std::int64_t> NextDue() const;
  bool RingNext();  // false when nothing is due

  // What clients are told of a moment: their clocks need not agree with the server's.
  std::int64_t Told(std::int64_t moment) const { return moment > 0 ? moment + skew : moment; }
  std::int64_t skew = 0;

 private:
  std::map<Timer::Due, std::function<void()>> _waiting;
  std::uint64_t _made = 0;
  std::int64_t _start;
  double _startUptime;
  bool _stands;
  std::int64_t _moved = 0;
};

}  // namespace server
