/*
 * Picks the look of a tile and converts between grid and world. Sprites depend on nothing but the
 * tile's coordinates, so no choice has to be stored or sent. Indexes into a theme's lists are
 * clamped, and an empty list gives null or the first normal tile.
 */
#include "content/maps/tile_theme.h"

#include "base/maths.h"

namespace content {
namespace {

const TileTypeData* At(const std::vector<TileTypeData>& tiles, int index) {
  if (tiles.empty()) return nullptr;
  return &tiles[static_cast<std::size_t>(base::Clamp(index, 0, static_cast<int>(tiles.size()) - 1))];
}

}  // namespace

std::int32_t TileTypeData::GetPositionHash(int x, int y) {
  // Unsigned, because the products may overflow: they wrap, where signed ones would be undefined.
  return static_cast<std::int32_t>(static_cast<std::uint32_t>(x) * 73856093u ^
                                   static_cast<std::uint32_t>(y) * 19349663u);
}

SpriteId TileTypeData::GetSprite(int x, int y) const {
  if (!baseSprite || alternativeSprites.empty()) return baseSprite;
  // Widened to 64 bits first, as the lowest 32-bit value has no positive counterpart. Remainder 0
  // means the base sprite. With two alternatives, tile (1, 0) hashes to 73856093, which leaves 2
  // when divided by 3: the second alternative.
  auto pick = static_cast<std::size_t>(std::abs(std::int64_t{GetPositionHash(x, y)})) % (alternativeSprites.size() + 1);
  SpriteId picked = pick ? alternativeSprites[pick - 1] : baseSprite;
  return picked ? picked : baseSprite;
}

base::Vec2 TileTheme::GetTilePosition(int x, int y) const {
  return gridOrigin + cellStepX * static_cast<float>(x) + cellStepY * static_cast<float>(y);
}

core::Position TileTheme::WorldToGrid(base::Vec2 world) const {
  base::Vec2 p = world - gridOrigin;
  float determinant = cellStepX.x * cellStepY.y - cellStepX.y * cellStepY.x;
  // Steps that are nearly parallel can't be inverted, so each axis is then solved alone.
  if (std::abs(determinant) < 0.0001f) return {base::Round(p.x / cellStepX.x), base::Round(p.y / cellStepY.y)};
  // Inverts GetTilePosition. With steps (1, 0.5) and (-1, 0.5) the determinant is 1, and the
  // offset (1, 1.5) gives tile (2, 1). The result may lie off the board.
  return {base::Round((p.x * cellStepY.y - p.y * cellStepY.x) / determinant),
          base::Round((p.y * cellStepX.x - p.x * cellStepX.y) / determinant)};
}

const TileTypeData* TileTheme::GetNormalTile(int index) const { return At(normalTiles, index); }
const TileTypeData* TileTheme::GetHoleTile(int index) const { return At(holeTiles, index); }
const TileTypeData* TileTheme::GetEnergyTile(int index) const {
  return energyTiles.empty() ? GetNormalTile(0) : At(energyTiles, index);
}
const TileTypeData* TileTheme::GetKingStartTile(int index) const {
  return kingStartTiles.empty() ? GetNormalTile(0) : At(kingStartTiles, index);
}
const TileTypeData* TileTheme::GetPawnStartTile(int index) const {
  return pawnStartTiles.empty() ? GetNormalTile(0) : At(pawnStartTiles, index);
}

}  // namespace content
