#pragma once
// What a frame cost. Whoever shows a frame resets them afterwards.

namespace engine {

struct Counters {
  int draws = 0;       // calls to the graphics processor
  int vertices = 0;
  int meshes = 0;      // filled anew
  int layouts = 0;     // passes over a tree of rectangles
  int waits = 0;       // for textures that were not there in time
};

inline Counters& Count() {
  static Counters counters;
  return counters;
}

// Memory taken by this thread, in programs that count it.
inline thread_local int allocationCount = 0;

}  // namespace engine
