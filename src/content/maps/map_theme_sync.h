#pragma once
// Gives a map another theme. Tiles with a look of their own take the new theme's tile of the same role, which stands
// in their names: "tile_energy_prairie" becomes "tile_energy_desert".

#include <span>

#include "content/maps/map_data.h"

namespace content {

struct MapThemeSync {
  using Candidates = std::span<const TileTypeData* const>;

  static void RemapToTheme(MapData* map, const TileTheme* targetTheme);
  static std::string ExtractLogicalRole(std::string_view tileName);
  // One of those that match, at random.
  static const TileTypeData* FindCandidateByRole(std::string_view role, Candidates candidates);
  static const TileTypeData* FindFallbackByBaseRole(std::string_view baseRole, Candidates candidates);
};

}  // namespace content
