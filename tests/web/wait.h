#pragma once

#include <chrono>
#include <thread>

// Until `done` holds, for at most twenty seconds.
inline bool Wait(auto done) {
  for (int i = 0; i < 20000; ++i) {
    if (done()) return true;
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  return false;
}
