#pragma once
// All that spells did before the duels, or after the first wave of them: one after the other, or in groups.

#include "match/playback/stage.h"

namespace match::playback {

class Arrivals;
class Countdowns;
class Displacements;
class DuelSmokes;
class ResolutionPlan;
class SpellCasts;
class SpellImpacts;

class SpellBatches {
 public:
  struct Needs {
    ResolutionPlan& plan;
    SpellCasts& casts;
    SpellImpacts& impacts;
    Displacements& displacements;
    Arrivals& arrivals;
    Countdowns& countdowns;
    DuelSmokes& smokes;
  };
  SpellBatches(Stage& stage, const Needs& needs) : _stage(stage), _needs(needs) {}

  // The duels are those to which spells bring pawns: smoke rises there as soon as they arrive.
  Sequence PlaySpellEventsBatch(TurnEvents spells, TurnEvents ordered, std::vector<core::DuelEvent> displacementDuels);

 private:
  Stage& _stage;
  Needs _needs;
};

}  // namespace match::playback
