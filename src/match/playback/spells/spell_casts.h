#pragma once
// One cast of a spell, from the caster's gesture to the last hit.

#include "match/playback/spells/cast_scene.h"

namespace match::playback {

class Bombs;
class Dashes;
class Displacements;
class Hits;
class StatusEffectChanges;
class VisualSpawner;
class Voices;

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
