/*
 * Plays the impact of a spell on the shared stage, from the event and the damages and status
 * effects that the caller hands over. The class holds nothing but references to the stage and its
 * helpers, so these must outlive it and its running sequences.
 */
#pragma once
// The moment when a spell that waited strikes.

#include "content/spells/spell_so.h"
#include "match/playback/stage.h"

namespace match::playback {

class Countdowns;
class Hits;
class StatusEffectChanges;
class VisualSpawner;

class SpellImpacts {
 public:
  SpellImpacts(Stage& stage, VisualSpawner& visuals, Hits& hits, StatusEffectChanges& effects, Countdowns& countdowns)
      : _stage(stage), _visuals(visuals), _hits(hits), _effects(effects), _countdowns(countdowns) {}
  using Damages = std::vector<core::DamageEvent>;

  // Event and lists come by value, so a suspended sequence doesn't depend on what its caller still
  // holds.
  Sequence PlaySpellImpactEvent(core::SpellImpactEvent impact, Damages damages,
                                std::vector<core::StatusEffectAppliedEvent> effects);

 private:
  using SpellSO = content::SpellSO;
  struct Times {  // in seconds
    float total;          // until everything has been seen
    float firstImpact;
  };
  void RetireMarker(const core::SpellImpactEvent& impact, const SpellSO& spell);
  Times ShowVisuals(const core::SpellImpactEvent& impact, const SpellSO& spell);
  float EffectsTime(const SpellSO& spell, Times times) const;
  bool StartDamage(const core::SpellImpactEvent& impact, const SpellSO& spell, const Damages& damages);

  Stage& _stage;
  VisualSpawner& _visuals;
  Hits& _hits;
  StatusEffectChanges& _effects;
  Countdowns& _countdowns;
};

}  // namespace match::playback
