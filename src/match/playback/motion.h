#pragma once
// Movements and fades of objects that may go away meanwhile: these sequences end with them.

#include "engine/objects/sequence.h"
#include "match/common.h"

namespace match::playback {

// Calls `step` with the object and 0 to 1 over some seconds of game time, the last time with exactly 1.
template <class Step>
Sequence Animate(Ref<Object> object, float seconds, Step step) {
  for (float time = engine::Time().delta; object && time < seconds; time += co_await engine::NextFrame())
    step(*object, time / seconds);
  if (object) step(*object, 1.0f);
}

using Curve = float (*)(float);

inline Sequence Glide(Ref<Object> object, Vec3 from, Vec3 to, float seconds, Curve curve) {
  return Animate(object, seconds,
                 [=](Object& moved, float k) { moved.transform().SetPosition(from + (to - from) * curve(k)); });
}

}  // namespace match::playback
