#pragma once
// The look of a board's tiles, and where they lie in the world.

#include <string>
#include <vector>

#include "base/vector.h"
#include "content/asset_ids.h"
#include "core/model/position.h"

namespace content {

struct TileTypeData {
  base::Name name;  // "tile_energy_prairie": its role in the middle lets a map change its theme
  std::string tileId = "tile_normal";
  SpriteId baseSprite;
  std::vector<SpriteId> alternativeSprites;
  base::Vec2 positionOffset;
  base::Vec2 contentOffset;
  base::Vec2 sizeScale{1, 1};
  int sortingOrder = 0;
  base::Color tintColor;
  float editorScale = 1;
  base::Vec2 editorPositionOffset;
  FIELDS(TileTypeData, name, tileId, baseSprite, alternativeSprites, positionOffset, contentOffset, sizeScale,
         sortingOrder, tintColor, editorScale, editorPositionOffset)

  // A board looks varied, and the same on every device.
  static std::int32_t GetPositionHash(int x, int y);
  SpriteId GetSprite(int x, int y) const;
};

struct TileTheme {
  base::Name themeId = "classic";
  std::string displayName = "Classic";
  std::vector<TileTypeData> normalTiles;
  std::vector<TileTypeData> energyTiles;
  std::vector<TileTypeData> kingStartTiles;
  std::vector<TileTypeData> pawnStartTiles;
  std::vector<TileTypeData> holeTiles;
  base::Vec2 cellStepX{1, 0};  // in the world, from a tile to the next
  base::Vec2 cellStepY{0, 1};
  base::Vec2 gridOrigin;       // of the tile (0, 0)
  FIELDS(TileTheme, themeId, displayName, normalTiles, energyTiles, kingStartTiles, pawnStartTiles, holeTiles,
         cellStepX, cellStepY, gridOrigin)

  base::Vec2 GetTilePosition(int x, int y) const;
  base::Vec2 GetTilePosition(core::Position tile) const { return GetTilePosition(tile.X, tile.Y); }
  core::Position WorldToGrid(base::Vec2 world) const;

  // The last one for an index beyond the list. Start and energy tiles may be missing: then they look like others.
  const TileTypeData* GetNormalTile(int index) const;
  const TileTypeData* GetHoleTile(int index) const;
  const TileTypeData* GetEnergyTile(int index) const;
  const TileTypeData* GetKingStartTile(int index) const;
  const TileTypeData* GetPawnStartTile(int index) const;
};

}  // namespace content
