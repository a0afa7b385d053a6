/*
 * PlaySwapEvent is the only entry; it picks one of the two private sequences by the spell's
 * animation type and adds the spell's delay afterwards.
 */
#pragma once
// Two pawns that change places: they glide, or vanish and appear.

#include "content/spells/spell_so.h"
#include "match/playback/stage.h"

namespace match::playback {

class VisualSpawner;

class Swaps {
 public:
  Swaps(Stage& stage, VisualSpawner& visuals) : _stage(stage), _visuals(visuals) {}
  Sequence PlaySwapEvent(core::SwapEvent swap);

 private:
  Sequence PlaySwapLerp(core::SwapEvent swap, float seconds);
  Sequence PlaySwapTeleport(core::SwapEvent swap, const content::SpellSO* spell);
  void ShowAtBoth(const content::SpellSO* spell, content::SpellPhase phase, content::SpellPhase otherwise,
                  Position casterTile, Position targetTile, const core::SwapEvent& swap);

  // Neither is owned; both must outlive this object and its running sequences.
  Stage& _stage;
  VisualSpawner& _visuals;
};

}  // namespace match::playback
