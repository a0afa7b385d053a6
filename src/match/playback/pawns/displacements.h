#pragma once
// Pawns that a spell pushes, pulls or sends away.

#include "content/spells/spell_so.h"
#include "match/playback/stage.h"

namespace match::playback {

class Hits;

class Displacements {
 public:
  Displacements(Stage& stage, Hits& hits) : _stage(stage), _hits(hits) {}
  using Events = std::vector<core::DisplacementEvent>;

  Sequence PlayDisplacementEventsSimultaneous(Events displacements);
  Sequence PlayDisplacementEventsWithDuration(Events displacements, float duration);
  Sequence PlayDisplacementsAfterDelay(Events displacements, float delay, float duration);
  Sequence PlaySingleDisplacementWithDelay(core::DisplacementEvent displacement, float delay, float duration);
  Sequence PlaySingleDisplacement(core::DisplacementEvent displacement, float duration);

 private:
  [[maybe_unused]] Stage& _stage;
  [[maybe_unused]] Hits& _hits;
};

}  // namespace match::playback
