#pragma once
// What an animation does to bones and slots, and when it tells so. Shared and never changed after loading.

#include <memory>
#include <string>
#include <vector>

#include "base/vector.h"
#include "engine/skeleton/rig/track_curve.h"

namespace engine {

struct BoneTrack {
  enum Channel { Turn, X, Y, ScaleX, ScaleY };
  int bone = 0;
  Channel channel = Turn;
  TrackCurve curve;  // radians, units and factors
};

struct SlotTrack {
  enum Channel { Red, Green, Blue, Alpha, Fade };
  int slot = 0;
  Channel channel = Alpha;
  TrackCurve curve;
};

struct ShowTrack {
  struct Key {
    float time = 0;
    std::string attachment;  // empty for none
  };
  int slot = 0;
  std::vector<Key> keys;
  const std::string* At(float time) const;  // nothing before the first key
};

struct AnimationEvent {
  std::string name;
  float time = 0;
};

struct Tracks {
  std::vector<BoneTrack> bones;
  std::vector<SlotTrack> slots;
  std::vector<ShowTrack> shows;
  std::vector<AnimationEvent> events;  // by time
  float end = 0;
};

struct Animation {
  std::string name;
  float duration = 0;
  std::vector<std::shared_ptr<const Tracks>> layers;  // applied in order; variants share them

  const AnimationEvent* FindEvent(std::string_view prefix) const;
};

}  // namespace engine
