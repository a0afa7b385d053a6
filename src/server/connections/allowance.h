#pragma once

#include <algorithm>
#include <cstdint>

namespace server {

// So many a second, and a few at once.
class Allowance {
 public:
  Allowance(double eachSecond, double atOnce) : _eachSecond(eachSecond), _most(atOnce), _left(atOnce) {}
  bool Take(std::int64_t nowMs) {
    _left = std::min(_left + static_cast<double>(nowMs - _takenAt) / 1000 * _eachSecond, _most);
    _takenAt = nowMs;
    if (_left < 1) return false;
    --_left;
    return true;
  }

 private:
  double _eachSecond, _most, _left;
  std::int64_t _takenAt = 0;
};

}  // namespace server
