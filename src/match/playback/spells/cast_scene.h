#pragma once
// One cast while it is played: what it does, and how far it has got. Times are in seconds.

#include "content/spells/spell_so.h"
#include "match/playback/spells/projectiles.h"

namespace match::playback {

// Shown together with the cast.
struct CastOutcome {
  std::vector<core::DamageEvent> damage;
  std::vector<core::DisplacementEvent> displacements;
  std::vector<core::StatusEffectAppliedEvent> effects;
};

struct CastScene {
  core::SpellCastEvent cast;
  CastOutcome outcome;
  const content::SpellSO* spell = nullptr;  // none: the catalogue doesn't know it

  FacingDirection facing = FacingDirection::South;
  bool firesAllWays = false;
  std::vector<FacingDirection> directions;  // in which visuals leave the caster

  float gestureEnd = 0;       // of what the caster shows
  float dashed = 0;           // since the caster set out; 0 for one that stays
  float earlyImpactsEnd = 0;  // of what began during the dash, counted from its end

  bool HasDash() const { return cast.DashFromPosition.has_value(); }
  Position Origin() const { return cast.DashFromPosition.value_or(cast.CasterPosition); }
  CastKey Key(FacingDirection direction) const {
    return {cast.CasterId, cast.SpellId, firesAllWays ? std::optional(direction) : std::nullopt};
  }
};

}  // namespace match::playback
