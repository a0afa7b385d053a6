// Marks that bomb spells leave, and the spell that makes them all explode.
#include "core/model/spell.h"
#include "core/model/turn_events.h"
#include "core/rules/spells.h"

namespace core {
namespace {

const Spell* BombOf(const Pawn& owner) {
  // The trait lookup goes first. The scan over the spells' own flag runs only when that finds
  // nothing.
  if (const Spell* bomb = owner.First(SpellTrait::LeavesBombMark)) return bomb;
  for (const Spell& spell : owner.Spells)
    if (spell.LeavesBombMark) return &spell;
  return nullptr;
}

// Keeps the order in which tiles first appear and lists a tile once, even where blasts overlap.
void AddMissing(Tiles& tiles, const Tiles& more) {
  for (Position tile : more)
    if (std::find(tiles.begin(), tiles.end(), tile) == tiles.end()) tiles.push_back(tile);
}

}  // namespace

void PlaceBombMark(SpellCast& cast) {
  GameState& state = cast.State();
  if (!cast.spell.LeavesBombMark || !cast.caster.IsAlive || !state.IsValidPosition(cast.target)) return;
  // One mark for each owner and tile: a second bomb on the same tile adds nothing and emits
  // nothing. Marks of other pawns there don't count.
  for (const BombMark& mark : state.BombMarks)
    if (mark.OwnerPawnId == cast.caster.Id && mark.Position == cast.target) return;
  state.BombMarks.push_back({cast.caster.Id, cast.target});
  cast.Emit([&] {
    return BombMarkPlacedEvent{.OwnerPawnId = cast.caster.Id, .SpellId = cast.spell.Id, .Position = cast.target};
  });
}

// Each mark strikes with the shape and the force of the spell that left it. The marks stay.
void ExecuteBombReactivation(SpellCast& cast) {
  // Cleared before the early return, so a caster without a bomb spell ends with an empty area.
  cast.area.clear();
  const Spell* bomb = BombOf(cast.caster);
  if (!bomb) return;
  for (const BombMark& mark : cast.State().BombMarks) {
    if (mark.OwnerPawnId != cast.caster.Id) continue;
    // The mark is both origin and target of the shape, so it doesn't matter where the caster
    // stands now.
    Tiles blast = GetValidTiles(cast.State(), *bomb, mark.Position, mark.Position);
    cast.Emit([&] {
      return BombDetonatedEvent{
          .OwnerPawnId = cast.caster.Id, .SpellId = cast.spell.Id, .Position = mark.Position, .AffectedTiles = blast};
    });
    // Damage runs once for each mark with that mark's own blast. Only the area of the cast is
    // merged, so a tile under two blasts is struck by both but listed once.
    ExecuteDamageSpell(cast, *bomb, blast, mark.Position);
    AddMissing(cast.area, blast);
  }
}

// The tiles that a reactivation would cover, gathered like the area above but without any damage
// or events.
Tiles SpellExecutor::GetReactivatedTiles(const GameState& state, const Pawn& caster) {
  Tiles tiles;
  if (const Spell* bomb = BombOf(caster))
    for (const BombMark& mark : state.BombMarks)
      if (mark.OwnerPawnId == caster.Id) AddMissing(tiles, GetValidTiles(state, *bomb, mark.Position, mark.Position));
  return tiles;
}

}  // namespace core
