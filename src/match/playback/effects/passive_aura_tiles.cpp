/*
 * Finds the tiles by testing each offset in a square around the bearer against the spell's shape.
 */
#include "match/playback/effects/passive_aura_tiles.h"

#include "core/rules/spells.h"

namespace match {

using core::Position, core::Spell;

static bool Reaches(const Spell& spell, Position bearer, Position tile) {
  int range = std::max(spell.Range, 1), distance = bearer.DistanceTo(tile);
  // The first matching trait decides the shape, so the order of these tests matters. The flower
  // and adjacent shapes ignore Range.
  if (spell.CleansesControlEffects) return core::IsInFlowerPattern(bearer, tile);
  if (spell.AdjacentDuel) return bearer.ChebyshevDistance(tile) <= 1;
  if (spell.EnergyStealPerEnemy >= 1) return bearer.ChebyshevDistance(tile) <= range;
  return distance >= spell.MinRange && distance <= range;
}

std::vector<Position> GetPassiveAuraTiles(const Spell& spell, Position bearer) {
  // At least 3 each way, whatever the Range: Range 1 tests 7 x 7 tiles less the bearer's, 48.
  int farthest = std::max(spell.Range, 3);
  std::vector<Position> tiles;
  for (int dx = -farthest; dx <= farthest; ++dx)
    for (int dy = -farthest; dy <= farthest; ++dy)
      if (Position tile = bearer + Position{dx, dy}; tile != bearer && Reaches(spell, bearer, tile)) tiles.push_back(tile);
  return tiles;
}

}  // namespace match
