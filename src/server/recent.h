#pragma once
// Who has done something lately, and how often. What is older is forgotten, whoever did it.

#include <algorithm>
#include <cstdint>
#include <deque>
#include <map>
#include <string>

namespace server {

class Recent {
 public:
  explicit Recent(std::int64_t milliseconds) : _length(milliseconds) {}

  void Add(const std::string& who, std::int64_t now) {
    _done.push_back({now, who});
    ++_counts[who];
  }
  int Count(const std::string& who, std::int64_t now) {
    for (; !_done.empty() && _done.front().moment + _length <= now; _done.pop_front())
      if (auto found = _counts.find(_done.front().who); --found->second == 0) _counts.erase(found);
    auto found = _counts.find(who);
    return found == _counts.end() ? 0 : found->second;
  }

 private:
  struct Deed {
    std::int64_t moment;
    std::string who;
  };
  std::int64_t _length;
  std::deque<Deed> _done;
  std::map<std::string, int> _counts;
};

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
  bool IsWhole(std::int64_t nowMs) const {  // as if nothing had ever been taken
    return _left + static_cast<double>(nowMs - _takenAt) / 1000 * _eachSecond >= _most;
  }

 private:
  double _eachSecond, _most, _left;
  std::int64_t _takenAt = 0;
};

}  // namespace server
