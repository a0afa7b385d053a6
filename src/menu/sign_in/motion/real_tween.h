#pragma once

#include <algorithm>

#include "engine/objects/sequence.h"

namespace menu {

// Calls `place` each frame with 0 to 1 over some seconds of real time: with 0 during the delay, at last with 1.
template <class Place>
engine::Sequence RealTween(float seconds, Place place, float delay = 0) {
  for (double time = -delay; time < seconds;) {
    co_await engine::NextFrame();
    time += engine::Time().realDelta;
    place(std::clamp(static_cast<float>(time / seconds), 0.0f, 1.0f));
  }
}

}  // namespace menu
