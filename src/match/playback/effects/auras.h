#pragma once
// What auras did in a turn: those of passive spells, the energy that they stole, those of summons, and who died of them.

#include "content/spells/spell_so.h"
#include "match/playback/stage.h"

namespace match::playback {

class Deaths;
class Energy;
class ResolutionPlan;
class StatusEffectChanges;
class VisualSpawner;
class Voices;

class Auras {
 public:
  Auras(Stage& stage, ResolutionPlan& plan, VisualSpawner& visuals, StatusEffectChanges& effects, Deaths& deaths,
        Energy& energy, Voices& voices)
      : _stage(stage), _plan(plan), _visuals(visuals), _effects(effects), _deaths(deaths), _energy(energy), _voices(voices) {}

  Sequence PlayAuraEffects(std::vector<core::AuraEffectEvent> auras);  // those that change mobility
  Sequence PlayAllAuraEffects(TurnEvents ordered, std::vector<core::DeathEvent> allDeaths);

 private:
  [[maybe_unused]] Stage& _stage;
  [[maybe_unused]] ResolutionPlan& _plan;
  [[maybe_unused]] VisualSpawner& _visuals;
  [[maybe_unused]] StatusEffectChanges& _effects;
  [[maybe_unused]] Deaths& _deaths;
  [[maybe_unused]] Energy& _energy;
  [[maybe_unused]] Voices& _voices;
};

}  // namespace match::playback
