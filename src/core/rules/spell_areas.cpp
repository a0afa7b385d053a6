/*
 * Works out which tiles a spell covers, from its shape, its size and the positions of caster and
 * target. TakeArea picks the generator for the shape, and the generator hands each tile to a
 * callback instead of building a list. The two public functions differ in that callback: one
 * collects every tile, the other drops those that are not valid on the board. Lines and cones take
 * their direction from the caster, the other shapes lie around the target alone.
 */
#include "core/model/spell.h"
#include "core/model/tile_set.h"
#include "core/rules/spells.h"

namespace core {
namespace {

// No board reaches further than this from any of its tiles.
int Bounded(int size) { return std::clamp(size, -2, 2 * maxBoardSide); }

// The rows of a line or a cone lie across its way, from one side to the other.
template <class Take>
void TakeRow(Position middle, Position forward, int halfWidth, Take take) {
  // Turns the forward step by a quarter: going (1, 0) with half width 1 gives the offsets (0, -1),
  // (0, 0) and (0, 1). A negative half width gives no tile.
  for (int aside = halfWidth; aside >= -halfWidth; --aside)
    take(middle + Position{forward.Y * aside, -forward.X * aside});
}

template <class Take>
void GetRectangleTiles(const Spell& spell, Position center, Take take) {
  // Halves round down and the middle is added, so width 3 covers 3 tiles and width 4 covers 5.
  // Size 0 still covers the middle, while -2 covers nothing.
  int halfWidth = Bounded(spell.AreaWidth) / 2, halfHeight = Bounded(spell.AreaHeight) / 2;
  for (int x = -halfWidth; x <= halfWidth; ++x)
    for (int y = -halfHeight; y <= halfHeight; ++y) take(center + Position{x, y});
}

template <class Take>
void GetRingTiles(const Spell& spell, Position center, Take take) {
  // Everything but the centre, not just the border: 3 by 3 gives 8 tiles, 5 by 5 gives 24.
  GetRectangleTiles(spell, center, [&](Position tile) {
    if (tile != center) take(tile);
  });
}

template <class Take>
void GetCrossTiles(const Spell& spell, Position center, Take take, bool withDiagonals = false) {
  if (!spell.ExcludeCenterFromAoE) take(center);
  // The width is the length of one arm here: 2 gives 8 tiles beside the centre, and 16 with
  // diagonals.
  for (int i = 1; i <= Bounded(spell.AreaWidth); ++i) {
    for (Position arm : {Position{i, 0}, {-i, 0}, {0, i}, {0, -i}}) take(center + arm);
    if (!withDiagonals) continue;
    for (Position diagonal : {Position{i, i}, {-i, i}, {i, -i}, {-i, -i}}) take(center + diagonal);
  }
}

template <class Take>
void GetStarTiles(const Spell& spell, Position center, Take take) {
  GetCrossTiles(spell, center, take, true);
}

template <class Take>
void GetDiamondTiles(const Spell& spell, Position center, Take take) {
  // The width is a radius here: 1 gives 5 tiles, 2 gives 13.
  int width = Bounded(spell.AreaWidth);
  for (int x = -width; x <= width; ++x) {
    int height = width - std::abs(x);
    for (int y = -height; y <= height; ++y) take(center + Position{x, y});
  }
}

// The first row lies on the target, whatever its distance.
template <class Take>
void GetLineTiles(const Spell& spell, Position caster, Position target, Take take) {
  Position forward = SpellExecutor::GetCardinalDirection(caster, target), middle = target;
  for (int row = 0; row < Bounded(spell.AreaHeight); ++row, middle = middle + forward)
    TakeRow(middle, forward, Bounded(spell.AreaWidth) / 2, take);
}

// The first row lies next to the caster, and each row is wider than the one before.
template <class Take>
void GetConeTiles(const Spell& spell, Position caster, Position target, Take take) {
  Position forward = SpellExecutor::GetCardinalDirection(caster, target), middle = caster;
  for (int row = 1; row <= Bounded(spell.AreaHeight); ++row) {
    middle = middle + forward;
    // With width 1 the rows hold 1, 3 and 5 tiles; with width 3 they hold 3, 5 and 7.
    TakeRow(middle, forward, (Bounded(spell.AreaWidth) - 2 + 2 * row) / 2, take);
  }
}

template <class Take>
void TakeArea(const Spell& spell, Position caster, Position target, Take take) {
  // The rectangle leaves the switch and is drawn below, as would a value that no case names.
  switch (spell.Shape) {
    case SpellShape::Line: return GetLineTiles(spell, caster, target, take);
    case SpellShape::Cross: return GetCrossTiles(spell, target, take);
    case SpellShape::Ring: return GetRingTiles(spell, target, take);
    case SpellShape::Cone: return GetConeTiles(spell, caster, target, take);
    case SpellShape::Diamond: return GetDiamondTiles(spell, target, take);
    case SpellShape::Star: return GetStarTiles(spell, target, take);
    case SpellShape::Rectangle: break;
  }
  GetRectangleTiles(spell, target, take);
}

}  // namespace

// May include tiles outside the board; GetValidTiles is for those who need real ones.
Tiles SpellExecutor::GetAffectedTiles(const Spell& spell, Position casterPosition, Position targetPosition) {
  Tiles tiles;
  TakeArea(spell, casterPosition, targetPosition, [&](Position tile) { tiles.push_back(tile); });
  return tiles;
}

Tiles GetValidTiles(const GameState& state, const Spell& spell, Position casterPosition, Position target) {
  Tiles tiles;
  TakeArea(spell, casterPosition, target, [&](Position tile) {
    if (state.IsValidPosition(tile)) tiles.push_back(tile);
  });
  return tiles;
}

}  // namespace core
