#pragma once
// One cast of a spell, from the caster's gesture to the last hit.

#include "content/spells/spell_so.h"
#include "match/playback/stage.h"

namespace match::playback {

class Bombs;
class Dashes;
class Displacements;
class Hits;
class Projectiles;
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
  SpellCasts(Stage& stage, const Needs& needs) : _stage(stage), _(needs) {}

  // What the cast did, to be shown with it.
  struct Outcome {
    std::vector<core::DamageEvent> damage;
    std::vector<core::DisplacementEvent> displacements;
    std::vector<core::StatusEffectAppliedEvent> effects;
  };
  Sequence PlaySpellEvent(core::SpellCastEvent cast, Outcome outcome);
  Sequence PlayCasterAnimationAfterDelay(Name casterId, std::string animation, float delay);

 private:
  [[maybe_unused]] Stage& _stage;
  [[maybe_unused]] Needs _;
};

}  // namespace match::playback
