// Marks that bomb spells leave, and the spell that makes them all explode.
#include "core/model/spell.h"
#include "core/model/turn_events.h"
#include "core/rules/spells.h"

namespace core {

void PlaceBombMark(SpellCast& cast) {
  GameState& state = cast.State();
  if (!cast.spell.LeavesBombMark || !cast.caster.IsAlive || !state.IsValidPosition(cast.target)) return;
  for (const BombMark& mark : state.BombMarks)
    if (mark.OwnerPawnId == cast.caster.Id && mark.Position == cast.target) return;
  state.BombMarks.push_back({cast.caster.Id, cast.target});
  cast.Emit([&] {
    return BombMarkPlacedEvent{.OwnerPawnId = cast.caster.Id, .SpellId = cast.spell.Id, .Position = cast.target};
  });
}

// Each mark strikes with the shape and the force of the spell that left it. The marks stay.
void ExecuteBombReactivation(SpellCast& cast) {
  cast.area.clear();
  const Spell* bomb = cast.caster.First(SpellTrait::LeavesBombMark);
  for (const Spell& spell : cast.caster.Spells)
    if (!bomb && spell.LeavesBombMark) bomb = &spell;
  if (!bomb) return;
  for (const BombMark& mark : cast.State().BombMarks) {
    if (mark.OwnerPawnId != cast.caster.Id) continue;
    Tiles blast = GetValidTiles(cast.State(), *bomb, mark.Position, mark.Position);
    cast.Emit([&] {
      return BombDetonatedEvent{.OwnerPawnId = cast.caster.Id,
                                .SpellId = cast.spell.Id,
                                .Position = mark.Position,
                                .AffectedTiles = blast};
    });
    ExecuteDamageSpell(cast, *bomb, blast, mark.Position);
    for (Position tile : blast)
      if (std::find(cast.area.begin(), cast.area.end(), tile) == cast.area.end()) cast.area.push_back(tile);
  }
}

}  // namespace core
