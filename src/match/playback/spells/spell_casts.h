#pragma once
// One cast of a spell, from the caster's gesture to the last hit.

#include "content/spells/spell_so.h"
#include "match/playback/spells/projectiles.h"

namespace match::playback {

class Bombs;
class Dashes;
class Displacements;
class Hits;
class StatusEffectChanges;
class VisualSpawner;
class Voices;

// Shown together with the cast.
struct CastOutcome {
  std::vector<core::DamageEvent> damage;
  std::vector<core::DisplacementEvent> displacements;
  std::vector<core::StatusEffectAppliedEvent> effects;
};

// One cast while it is played: what it does, and how far it has got. Times are in seconds.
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

class SpellCasts {
 public:
  struct Needs {
    VisualSpawner& visuals;
    Projectiles& projectiles;
    Hits& hits;
    StatusEffectChanges& effects;
    Displacements& displacements;
    Dashes& dashes;
    Bombs& bombs;
    Voices& voices;
  };
  SpellCasts(Stage& stage, const Needs& needs) : _stage(stage), _needs(needs) {}

  Sequence PlaySpellEvent(core::SpellCastEvent cast, CastOutcome outcome);
  void PlayOnlyGesture(const core::SpellCastEvent& cast);  // of a spell whose effect is played elsewhere

 private:
  CastScene SceneOf(const core::SpellCastEvent& cast) const;
  void ShowGesture(CastScene& scene);
  void PlayCasterAnimation(const CastScene& scene);
  Sequence PlayCasterAnimationAfterDelay(Name casterId, std::string animation, float delay);
  void ShowCastVisuals(CastScene& scene);
  std::optional<float> ClashDistance(const core::SpellCastEvent& cast, FacingDirection direction) const;
  Sequence Dash(CastScene* scene);
  void ShowEarlyImpacts(CastScene& scene, float dashEnd);
  void LeaveMarker(const CastScene& scene);

  Stage& _stage;
  Needs _needs;
};

}  // namespace match::playback
