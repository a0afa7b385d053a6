#pragma once
// What a frame cost. Whoever shows a frame resets them afterwards.

#include <time.h>

namespace engine {

struct Counters {
  int draws = 0;       // calls to the graphics processor
  int vertices = 0;
  int meshes = 0;      // filled anew
  int layouts = 0;     // passes over a tree of rectangles
  int waits = 0;       // for textures that were not there in time
  double drawing = 0;  // milliseconds of this thread that a graphics processor would spare it; see `timesDrawing`
};

inline Counters& Count() {
  static Counters counters;
  return counters;
}

inline bool timesDrawing = false;  // it takes a while to ask for the time at each call

struct DrawingTime {
  DrawingTime() { Count().drawing -= Now(); }
  ~DrawingTime() { Count().drawing += Now(); }
  DrawingTime(const DrawingTime&) = delete;

 private:
  static double Now() {
    if (!timesDrawing) return 0;
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) * 1e-6;
  }
};

// Memory taken by this thread, in programs that count it.
inline thread_local int allocationCount = 0;

}  // namespace engine
