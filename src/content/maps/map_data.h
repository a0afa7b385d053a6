#pragma once
// A board as it is authored: its tiles, where everybody starts, and the scenery around it.

#include <vector>

#include "content/link.h"
#include "content/maps/tile_theme.h"
#include "core/model/map_definition.h"

namespace content {

// The kinds of a board's tiles, in rows. Files draw them, a text for each row from Y 0 on: "." ground, "#" hole,
// "~" energy, "K" and "P" where a king and pawns start, "k" and "p" for the other side.
struct TileRows : std::vector<core::TileType> {
  using vector::vector;
  TileRows(const std::vector<core::TileType>& tiles) : vector(tiles) {}
};

enum class MapEnvironment { None, Swamp, Desert, Prairie, Observatoire };
ENUM(MapEnvironment, None, Swamp, Desert, Prairie, Observatoire)

struct MapDecoration {
  TemplateId prefab;
  SpriteId sprite;
  base::Vec2 positionOffset;
  base::Vec2 scale{1, 1};
  int sortingOrder = 0;
  std::string sortingLayerName;
  FIELDS(MapDecoration, prefab, sprite, positionOffset, scale, sortingOrder, sortingLayerName)

  bool IsPrefab() const { return !prefab.Empty(); }
};

// Teams count from 0. A position that is not set is (-1, -1); for pawns (0, 0) is none either.
struct MapData {
  using Position = core::Position;
  using Positions = std::vector<core::Position>;

  base::Name mapId = "map_default";
  std::string displayName = "Default Map";
  int width = 10;
  int height = 10;
  Link<TileTheme> theme;
  TileRows tiles;
  Position team1KingPosition{4, 0};
  Positions team1PawnPositions{{2, 1}, {4, 1}, {6, 1}, {3, 2}, {5, 2}};
  Position team2KingPosition{4, 9};
  Positions team2PawnPositions{{2, 8}, {4, 8}, {6, 8}, {3, 7}, {5, 7}};
  Position team3KingPosition = Position::None;
  Positions team3PawnPositions = Positions(5, Position::None);
  Position team4KingPosition = Position::None;
  Positions team4PawnPositions = Positions(5, Position::None);
  int team1RotationSteps = 0;  // quarter turns of the team's view
  int team2RotationSteps = 2;
  int team3RotationSteps = 1;
  int team4RotationSteps = 3;
  Positions energySpawnPositions;
  std::vector<Link<TileTypeData>> destroyedEnergyTileVisuals;  // for each of them
  int energyTileValue = 4;
  std::vector<Link<TileTypeData>> visualOverrides;  // for each tile

  MapEnvironment environment = MapEnvironment::Swamp;
  TemplateId backgroundPrefab;
  base::Vec2 backgroundOffset;
  base::Vec3 backgroundScale{1, 1, 1};
  base::Vec2 localBoatPosition{-27.61f, -13.03f};
  std::vector<base::Vec2> opponentBoatPositions = std::vector<base::Vec2>(3, defaultOpponentBoat);
  bool overrideBoatSortingOrder = false;
  int localBoatSortingOrder = 100;
  int opponentBoatSortingOrder = 50;
  base::Vec2 localRidozZonePosition{-0.94f, -1.3f};
  base::Vec2 opponentRidozZonePosition{-0.76f, -12.22f};
  std::vector<base::Vec2> tdMultiRidozPositions1{{7, -6}};
  std::vector<base::Vec2> tdMultiRidozPositions2{{7, -3}, {7, -9}};
  std::vector<base::Vec2> tdMultiRidozPositions3{{7, -2}, {7, -6}, {7, -10}};
  base::Vec3 tdMultiRidozScale{3, 3, 1};
  bool tdMultiRidozFlipX = false;
  std::vector<MapDecoration> decorations;

  static std::span<const base::Field> DescribedFields();
  static constexpr base::Vec2 defaultOpponentBoat{31.2f, 9.7f};

  // Starts and energy come from their positions, whatever `tiles` holds there.
  core::TileType GetTileType(int x, int y) const;
  core::TileType GetTileType(Position tile) const { return GetTileType(tile.X, tile.Y); }
  bool IsValidPosition(Position tile) const;
  core::MapDefinition ToMapDefinition() const;

  int TeamCount() const;
  Position GetTeamKingPos(int team) const;
  Position GetKingSpawnPosition(int team) const { return GetTeamKingPos(team); }
  const Positions& GetTeamPawnPositionsArray(int team) const;
  Positions GetPawnSpawnPositions(int team) const;  // those that are set
  static bool IsActiveSpawn(Position tile) { return tile != Position::None && tile != Position{0, 0}; }
  bool HasTeamSpawns(int team) const;
  int GetSpawnTeam(int x, int y) const;  // -1 where nobody starts
  bool IsKingSpawn(int x, int y) const;
  int GetTeamRotationSteps(int team) const;

  base::Vec2 GetOpponentBoatPosition(int index) const;
  const std::vector<base::Vec2>& GetTDMultiRidozPositions(int opponentCount) const;
  const TileTypeData* GetVisualOverride(int x, int y) const;
  const TileTypeData* GetVisualTileData(int x, int y) const;

  // Edits of tiles off the board do nothing.
  void InitializeTiles();
  void SetTileType(int x, int y, core::TileType type);
  void InitializeVisualOverrides();
  void SetVisualOverride(int x, int y, const TileTypeData* tile);
  void ClearVisualOverride(int x, int y) { SetVisualOverride(x, y, nullptr); }
  void ResizeTiles(int newWidth, int newHeight);
  void Edited();  // gives every list its length again

  std::vector<std::string> Validate() const;  // what is wrong with it

 private:
  bool Has(int x, int y) const { return x >= 0 && y >= 0 && x < width && y < height; }
  std::size_t IndexOf(int x, int y) const { return static_cast<std::size_t>(x + y * width); }
  std::size_t Size() const { return static_cast<std::size_t>(width) * static_cast<std::size_t>(height); }
};

}  // namespace content

template <>
struct base::Describe<content::TileRows> {
  static const CustomOps ops;
  static constexpr Type Make() {
    return {.kind = Kind::Custom,
            .name = "tiles",
            .size = sizeof(content::TileRows),
            .assign = &detail::Assign<content::TileRows>,
            .equal = &detail::Same<content::TileRows>,
            .custom = &ops};
  }
};
