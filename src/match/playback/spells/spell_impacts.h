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

  Sequence PlaySpellImpactEvent(core::SpellImpactEvent impact, std::vector<core::DamageEvent> damage,
                                std::vector<core::StatusEffectAppliedEvent> effects);

 private:
  [[maybe_unused]] Stage& _stage;
  [[maybe_unused]] VisualSpawner& _visuals;
  [[maybe_unused]] Hits& _hits;
  [[maybe_unused]] StatusEffectChanges& _effects;
  [[maybe_unused]] Countdowns& _countdowns;
};

}  // namespace match::playback
