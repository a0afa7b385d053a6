#pragma once
// Pawns that a spell pushes, pulls or sends away, and the visuals that hold on to them.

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
  struct GrabFollowVfx {
    Ref<Object> instance;
    int order;  // relative to the pawn's
  };
  using GrabFollow = std::vector<GrabFollowVfx>;
  GrabFollow SpawnGrabFollowVisuals(const content::SpellSO* spell, const core::DisplacementEvent& displacement);
  void Sort(Name pawnId, Position tile, const GrabFollow& visuals) const;

  Stage& _stage;
  Hits& _hits;
};

}  // namespace match::playback
