#pragma once
// Fades in real time, so that they go on while the game is paused.

#include "engine/objects/sequence.h"
#include "engine/ui/group.h"

namespace ui {

inline float RealDelta() { return static_cast<float>(engine::Time().realDelta); }

// Calls `place` with 0 to 1, for the first time at once and for the last time with exactly 1. A delay holds it at 0.
template <class Place>
engine::Sequence RealTween(float seconds, Place place, float delay = 0) {
  for (float time = RealDelta() - delay; time < seconds; time += RealDelta()) {
    place(time > 0 ? time / seconds : 0);
    co_await engine::NextFrame();
  }
  place(1.0f);
}

void SetOpacity(engine::Part part, float alpha);  // of all below it, from 0 to 1
void SetInput(engine::Ref<engine::Group> group, bool takesInput);
void SetShown(engine::Ref<engine::Group> group, bool isShown);  // opaque with input, or clear without

struct CanvasGroupFader {
  // What appears is activated and takes input; what vanishes stays active.
  static engine::Sequence Fade(engine::Ref<engine::Group> group, float from, float to, float duration);
};

}  // namespace ui
