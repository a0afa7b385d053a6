#pragma once
// What auras did in a turn: those of passive spells, the energy that they stole, those of summons, and who died of
// them.

#include "content/spells/spell_so.h"
#include "match/playback/stage.h"

namespace match::playback {

class Deaths;
class Energy;
class Hits;
class ResolutionPlan;
class StatusEffectChanges;
class VisualSpawner;
class Voices;

class Auras {
 public:
  struct Needs {
    ResolutionPlan& plan;
    VisualSpawner& visuals;
    Hits& hits;
    StatusEffectChanges& effects;
    Deaths& deaths;
    Energy& energy;
    Voices& voices;
  };
  Auras(Stage& stage, const Needs& needs) : _stage(stage), _needs(needs) {}

  Sequence PlayAuraEffects(std::vector<core::AuraEffectEvent> auras);  // those that change mobility
  Sequence PlayAllAuraEffects(TurnEvents ordered, std::vector<core::DeathEvent> allDeaths);

 private:
  struct Action {
    const content::SpellSO* spell;  // a record of the catalogue; none for an unknown one
    Name bearerId;
    std::vector<core::StatusEffectAppliedEvent> effects;
    std::vector<core::DamageEvent> damage;
    std::vector<core::StatusEffectExpiredEvent> expiries;
  };
  Sequence PlayAuraGroup(Action aura);
  Sequence PlayDeathsBySummons(TurnEvents ordered, std::vector<core::DeathEvent> allDeaths);
  Sequence PlayEnergySteals(std::vector<core::EnergyStealEvent> steals);
  void ShowAura(const content::SpellSO* spell, Name bearerId);
  void ShowOn(const content::SpellSO* spell, content::SpellPhase phase, Name pawnId);

  Stage& _stage;
  Needs _needs;
};

// Where a passive spell reaches around its bearer, whose own tile is left out. Also tiles beyond the board.
std::vector<Position> GetPassiveAuraTiles(const core::Spell& spell, Position bearer);

}  // namespace match::playback
