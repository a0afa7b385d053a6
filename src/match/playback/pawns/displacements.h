/*
 * Offers the sequences for displaced and swapped pawns, alone, in groups or after a delay. The
 * group and delay variants only add timing around PlaySingleDisplacement, while PlaySwapEvent
 * chooses between a glide and a teleport. The stage, hits and visuals are held by reference and
 * must outlive this object and its running sequences.
 */
#pragma once
// Pawns that a spell pushes, pulls, sends away or swaps, and the visuals that hold on to them.

#include "content/spells/spell_so.h"
#include "match/playback/stage.h"

namespace match::playback {

class Hits;
class VisualSpawner;

class Displacements {
 public:
  Displacements(Stage& stage, Hits& hits, VisualSpawner& visuals) : _stage(stage), _hits(hits), _visuals(visuals) {}
  using Events = std::vector<core::DisplacementEvent>;

  // Takes its duration from the playback settings.
  Sequence PlayDisplacementEventsSimultaneous(Events displacements);
  Sequence PlayDisplacementEventsWithDuration(Events displacements, float duration);
  Sequence PlayDisplacementsAfterDelay(Events displacements, float delay, float duration);
  Sequence PlaySingleDisplacementWithDelay(core::DisplacementEvent displacement, float delay, float duration);
  Sequence PlaySingleDisplacement(core::DisplacementEvent displacement, float duration);
  Sequence PlaySwapEvent(core::SwapEvent swap);

 private:
  struct GrabFollowVfx {
    Ref<Object> instance;
    int order;  // relative to the pawn's
  };
  using GrabFollow = std::vector<GrabFollowVfx>;
  GrabFollow SpawnGrabFollowVisuals(const content::SpellSO* spell, const core::DisplacementEvent& displacement);
  // Has to be called again whenever the pawn's tile changes, since the visuals' orders are
  // relative.
  void Sort(Name pawnId, Position tile, const GrabFollow& visuals) const;

  Sequence PlaySwapLerp(core::SwapEvent swap, float seconds);
  // The spell must not be null here, unlike in PlaySwapEvent.
  Sequence PlaySwapTeleport(core::SwapEvent swap, const content::SpellSO* spell);
  void ShowAtBoth(const content::SpellSO* spell, content::SpellPhase phase, content::SpellPhase otherwise,
                  Position casterTile, Position targetTile, const core::SwapEvent& swap);

  Stage& _stage;
  Hits& _hits;
  VisualSpawner& _visuals;
};

}  // namespace match::playback
