#pragma once
// The map as the rules see it: the kind of every tile, and where pawns and energy appear.

#include <optional>
#include <string>
#include <vector>

#include "base/name.h"
#include "core/model/position.h"

namespace core {

// Rules only tell holes and energy tiles from the rest; the start tiles matter to the authoring tools.
enum class TileType { Hole, Normal, Energy, KingStart, PawnStart, KingStartRed, PawnStartRed };
ENUM(TileType, Hole, Normal, Energy, KingStart, PawnStart, KingStartRed, PawnStartRed)

struct SpawnPoint {
  core::Position Position;
  int TeamIndex = 0;  // the seat, as in Player::SlotIndex
  bool IsKingSpawn = false;
  int SpawnOrder = 0;
  int RotationSteps = 0;  // quarter turns by which the board is shown to that seat
  FIELDS(SpawnPoint, Position, TeamIndex, IsKingSpawn, SpawnOrder, RotationSteps)
};

struct MapDefinition {
  base::Name MapId = "default";
  std::string Name = "Default Map";
  int Width = 10;
  int Height = 10;
  std::vector<TileType> Tiles;  // in rows, Width * Height of them
  std::vector<SpawnPoint> SpawnPoints;
  std::vector<Position> EnergySpawnLocations;
  int EnergyTileValue = 4;
  FIELDS(MapDefinition, MapId, Name, Width, Height, Tiles, SpawnPoints, EnergySpawnLocations, EnergyTileValue)

  MapDefinition() : MapDefinition(10, 10) {}
  MapDefinition(int width, int height);

  TileType GetTile(Position tile) const {  // a hole outside the map
    if (!Has(tile)) return TileType::Hole;
    std::size_t index = static_cast<std::size_t>(tile.X + tile.Y * Width);
    return index < Tiles.size() ? Tiles[index] : TileType::Hole;
  }
  void SetTile(Position tile, TileType type);
  bool Has(Position tile) const { return tile.X >= 0 && tile.Y >= 0 && tile.X < Width && tile.Y < Height; }
  bool IsWalkable(Position tile) const { return GetTile(tile) != TileType::Hole; }

  std::vector<SpawnPoint> GetTeamSpawnPoints(int teamIndex) const;
  std::optional<SpawnPoint> GetKingSpawn(int teamIndex) const;
  std::vector<SpawnPoint> GetPawnSpawns(int teamIndex) const;  // by SpawnOrder
  int GetRotationSteps(int teamIndex) const;
  bool SupportsPlayerCount(int playerCount) const;
  bool RequiresSquare() const;
};

}  // namespace core
