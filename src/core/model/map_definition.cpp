/*
 * Fills a map's tile grid and answers questions about seats from its single list of spawn points.
 * The king's spawn speaks for its seat: it gives the rotation, and a seat without one does not
 * count as playable.
 */
#include "core/model/map_definition.h"

#include <set>

namespace core {

MapDefinition::MapDefinition(int width, int height)
    : Width(width), Height(height), Tiles(static_cast<std::size_t>(width * height), TileType::Normal) {}

void MapDefinition::SetTile(Position tile, TileType type) {
  // For X = -1, Y = 1 and a width of 10 this is 9, a tile of the row above, so the index alone
  // does not show that the tile is on the map.
  std::size_t index = static_cast<std::size_t>(tile.X + tile.Y * Width);
  if (Has(tile) && index < Tiles.size()) Tiles[index] = type;
}

std::vector<SpawnPoint> MapDefinition::GetTeamSpawnPoints(int teamIndex) const {
  std::vector<SpawnPoint> found;
  std::ranges::copy_if(SpawnPoints, std::back_inserter(found),
                       [teamIndex](const SpawnPoint& spawn) { return spawn.TeamIndex == teamIndex; });
  return found;
}

std::optional<SpawnPoint> MapDefinition::GetKingSpawn(int teamIndex) const {
  for (const SpawnPoint& spawn : SpawnPoints)
    if (spawn.TeamIndex == teamIndex && spawn.IsKingSpawn) return spawn;
  return std::nullopt;
}

std::vector<SpawnPoint> MapDefinition::GetPawnSpawns(int teamIndex) const {
  std::vector<SpawnPoint> found = GetTeamSpawnPoints(teamIndex);
  std::erase_if(found, [](const SpawnPoint& spawn) { return spawn.IsKingSpawn; });
  // Stable, so spawns of equal SpawnOrder stay in list order.
  std::ranges::stable_sort(found, {}, &SpawnPoint::SpawnOrder);
  return found;
}

int MapDefinition::GetRotationSteps(int teamIndex) const {
  auto king = GetKingSpawn(teamIndex);
  return king ? king->RotationSteps : 0;
}

bool MapDefinition::SupportsPlayerCount(int playerCount) const {
  // A set, so that a seat with two king spawns counts once.
  std::set<int> seats;
  for (const SpawnPoint& spawn : SpawnPoints)
    if (spawn.IsKingSpawn) seats.insert(spawn.TeamIndex);
  return static_cast<int>(seats.size()) >= playerCount;
}

bool MapDefinition::RequiresSquare() const {
  // An odd number of quarter turns swaps width and height. Comparing with 0 also catches negative
  // steps, as -1 % 2 is -1.
  return std::ranges::any_of(SpawnPoints, [](const SpawnPoint& spawn) { return spawn.RotationSteps % 2 != 0; });
}

}  // namespace core
