#pragma once
// The clocks of a frame. Game time runs at the time scale, real time does not.

#include <cstdint>

namespace engine {

struct Clock {
  std::int64_t frame = 0;
  float delta = 0;        // game seconds that this frame stands for
  double time = 0;        // game seconds since the start
  double realDelta = 0;
  double realTime = 0;
};

const Clock& Time();      // of the world that runs

// 0 to 100, for the whole process, from the next frame on.
float TimeScale();
void SetTimeScale(float scale);

}  // namespace engine
