#include "match/playback/pawns/displacements.h"

namespace match::playback {

using engine::Seconds;

Sequence Displacements::PlayDisplacementEventsSimultaneous(Events displacements) {
  return PlayDisplacementEventsWithDuration(std::move(displacements), _stage.settings.displacementDuration);
}

Sequence Displacements::PlayDisplacementEventsWithDuration(Events displacements, float duration) {
  std::vector<engine::SequenceHandle> running;
  for (const core::DisplacementEvent& displacement : displacements)
    running.push_back(_stage.Start(PlaySingleDisplacement(displacement, duration)));
  co_await WaitForAll(std::move(running));
}

Sequence Displacements::PlayDisplacementsAfterDelay(Events displacements, float delay, float duration) {
  if (delay > 0) co_await Seconds(delay);
  co_await PlayDisplacementEventsWithDuration(displacements, duration);
}

Sequence Displacements::PlaySingleDisplacementWithDelay(core::DisplacementEvent displacement, float delay, float duration) {
  if (delay > 0) co_await Seconds(delay);
  co_await PlaySingleDisplacement(displacement, duration);
}

Sequence Displacements::PlaySingleDisplacement(core::DisplacementEvent, float duration) { co_await Seconds(duration); }

}  // namespace match::playback
