/*
 * Checks each map by itself and then the steps of each tile theme. The faults that a map finds in
 * itself come first, then those between its drawn tiles, its energy list and its starts, and last
 * what concerns teams: the number of starts, the turned view and the way to the energy.
 */
#include "content/lint/checks.h"

namespace content {
namespace {

// Sorted, so that teams compare by how far the energy lies and not by which tile it is: 4, 2, 3
// and 3, 4, 2 both become 2, 3, 4.
std::vector<int> Distances(const MapData& map, int team) {
  std::vector<int> distances;
  for (core::Position tile : map.energySpawnPositions) distances.push_back(tile.DistanceTo(map.GetTeamKingPos(team)));
  std::ranges::sort(distances);
  return distances;
}

// The ground is drawn the same for everybody, and what stands on it turns with the view.
void CheckViewOf(const MapData& map, int team, Faults& complain) {
  for (int y = 0; y < map.height; ++y)
    for (int x = 0; x < map.width; ++x) {
      core::Position tile{x, y},
          seen = core::Position::Rotate(tile, map.GetTeamRotationSteps(team), map.width, map.height);
      // Returns at the first difference, so a team gets one fault and not one for each tile.
      if (map.GetTileType(tile) != map.GetTileType(seen))
        return complain(
            map, "team " + std::to_string(team + 1) + " sees other tiles at " + tile.ToString() + " than there are");
    }
}

void CheckMap(const MapData& map, Faults& complain) {
  for (const std::string& problem : map.Validate()) complain(map, problem);

  // An energy tile that is only drawn pays nothing, one that is only listed looks like ground.
  for (int y = 0; y < map.height; ++y)
    for (int x = 0; x < map.width; ++x) {
      core::Position tile{x, y};
      bool isListed = std::ranges::find(map.energySpawnPositions, tile) != map.energySpawnPositions.end();
      // Tiles lie row by row: on a map 10 wide, x 3 and y 2 give index 23. The list may be too
      // short for the map, so the index is compared with its size before each use.
      std::size_t index = static_cast<std::size_t>(x + y * map.width);
      bool isDrawn = index < map.tiles.size() && map.tiles[index] == core::TileType::Energy;
      if (isListed != isDrawn)
        complain(map, "the energy at " + tile.ToString() + " stands in the tiles or in the list alone",
                 "energySpawnPositions");
      if (map.GetSpawnTeam(x, y) >= 0 && index < map.tiles.size() && map.tiles[index] == core::TileType::Hole)
        complain(map, "somebody starts in the hole at " + tile.ToString(), "tiles");
    }

  int kings = 0;
  for (int team = 0; team < 4; ++team) {
    kings += !map.GetTeamKingPos(team).IsNone();
    if (map.HasTeamSpawns(team) && map.GetPawnSpawnPositions(team).size() != 5)
      complain(map, "team " + std::to_string(team + 1) + " does not have 5 starts");
  }
  for (int team = 0; team < 4; ++team)
    if (map.HasTeamSpawns(team)) CheckViewOf(map, team, complain);
  if (kings == 2 && Distances(map, 0) != Distances(map, 1))
    complain(map, "the energy is nearer to one of the kings", "energySpawnPositions");
}

}  // namespace

void CheckMaps(const Catalogues& all, Faults& complain) {
  for (const MapData& map : all.maps) CheckMap(map, complain);
  // The wanted state is written out and then negated. A cellStepX.y of exactly 0 passes, a
  // cellStepY.y of 0 does not.
  for (const TileTheme& theme : all.themes)
    if (!(theme.cellStepY.y > 0 && theme.cellStepX.y <= 0))
      complain(theme, "the rows lead down or the columns up", "cellStepY");
}

}  // namespace content
