#pragma once
// The maps that the studio offers, under the names by which presets know them.

#include "content/maps/map_data.h"
#include "engine/assets/asset.h"

namespace features {

struct TrailerMap {
  std::string name;
  base::Name mapId;
  FIELDS(TrailerMap, name, mapId)

  const content::MapData* Data() const;
  bool IsVersusMap() const;
  std::size_t MapRank() const;
  std::string_view MapCategory() const;
};

struct TrailerStudioCatalogSO : engine::Asset {
  static constexpr std::string_view ResourcePath = "TrailerStudioCatalog";
  std::vector<TrailerMap> maps;
  FIELDS(TrailerStudioCatalogSO, maps)

  static std::vector<TrailerMap> LoadMaps();  // those that exist, in the order in which they are offered
};

}  // namespace features
