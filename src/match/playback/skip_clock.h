#pragma once

#include <algorithm>

namespace match::playback {

// Lets a playback begin in the middle: steps that would have begun before the target are left out. It counts in the
// seconds that steps are expected to take, not in those that they take.
class SkipClock {
 public:
  void Restart(float target) { *this = {}, _target = target; }

  bool BeginPhase(float expectedSeconds) {  // false: left out
    float start = _time;
    _time += std::max(0.0f, expectedSeconds);
    return start >= _target;
  }

 private:
  float _time = 0, _target = 0;
};

}  // namespace match::playback
