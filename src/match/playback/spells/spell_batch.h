#pragma once
// One pass over spell events, in the order of the turn. A cast takes along what it caused further on.

#include "match/playback/spells/simultaneous_group.h"

namespace match::playback {

class SpellBatch {
 public:
  SpellBatch(Stage& stage, const SpellBatches::Needs& needs, TurnEvents spells, TurnEvents ordered,
             std::vector<core::DuelEvent> duels);
  Sequence Play();

 private:
  Sequence PlayEvent(const core::TurnEvent* event);  // nothing for events that aren't played here
  Sequence PlayGroup(const core::SpellCastEvent& first);
  Sequence PlayCast(core::SpellCastEvent cast);
  void ShowWaitingEffects(const core::SpellCastEvent& cast);
  Sequence PlayImpact(const core::SpellImpactEvent& impact);
  Sequence PlayDisplacements(core::DisplacementEvent first);
  Sequence PlayTileDestruction(core::EnergyTileDestroyedEvent destroyed);
  void ShowMark(const core::BombMarkPlacedEvent& placed);
  void RemoveMarks(const core::BombMarksClearedEvent& cleared);

  // Events behind this index that pass the test. They aren't played on their own then.
  template <class Event, class Test>
  std::vector<Event> TakeAfter(std::size_t index, Test test);

  Stage& _stage;
  const SpellBatches::Needs& _needs;
  TurnEvents _spells;
  TurnContext _turn;
  std::vector<bool> _isTaken;
  std::size_t _at = 0;
};

}  // namespace match::playback
