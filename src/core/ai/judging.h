#pragma once
// What all opponents look at when they judge a resolved turn.

#include "core/model/game_state.h"

namespace core {

// The tiles of the pawns that lived before a turn, as its events move them.
class Whereabouts {
 public:
  explicit Whereabouts(const GameState& before) : _before(before) {
    for (const Pawn& pawn : before.LivingPawns()) _tiles.push_back({pawn.Id, pawn.Position});
  }
  void Put(base::Name pawnId, Position tile);
  Position TileOf(const Pawn& pawn) const;  // of one that appeared since: where it stands

  // Whether somebody strong enough to beat the king stands on its tile.
  bool IsKingAtDuelRisk(const Pawn& king) const;

 private:
  struct Entry {
    base::Name pawnId;
    Position tile;
  };
  const GameState& _before;
  base::SmallList<Entry, 24> _tiles;
};

// The effects of kinds that the pawn did not carry before the turn. Pawns that appeared since have none.
template <class Take>
void TakeNewEffects(const Pawn& pawn, const GameState& before, Take take) {
  const Pawn* earlier = pawn.StatusEffects.empty() ? nullptr : before.FindPawn(pawn.Id);
  if (!earlier) return;
  for (const StatusEffect& effect : pawn.StatusEffects)
    if (!earlier->HasEffect(effect.Type)) take(effect);
}

bool HasPickup(const GameState& state, Position tile);
bool PaysEnergy(const GameState& state, Position tile);  // the tile itself, turn by turn

float LevelValue(const Pawn& pawn);
float PressureValue(Position tile, Position enemyTile);  // for standing close to an enemy

}  // namespace core
