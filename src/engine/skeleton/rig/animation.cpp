/*
 * Looks up which attachment a track shows at a given time, and the first event, layer by layer,
 * whose name starts with a prefix.
 */
#include "engine/skeleton/rig/animation.h"

namespace engine {

const std::string* ShowTrack::At(float time) const {
  const std::string* shown = nullptr;
  // Keys have to be in order of time, since the last match wins.
  for (const Key& key : keys)
    if (key.time <= time) shown = &key.attachment;
  return shown;
}

const AnimationEvent* Animation::FindEvent(std::string_view prefix) const {
  for (const auto& layer : layers)
    for (const AnimationEvent& event : layer->events)
      if (event.name.starts_with(prefix)) return &event;
  return nullptr;
}

}  // namespace engine
