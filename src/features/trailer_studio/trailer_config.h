#pragma once
// One staged scene: map, sides and placed champions. Presets are such records in files.

#include "content/maps/map_data.h"
#include "engine/assets/asset.h"

namespace features {

struct TrailerPawnEntry {
  std::string pawnId;
  int x = 0, y = 0;
  int level = 1;       // 1 to 3
  std::string skinId;  // empty: the default; for a king that of its side
  bool dead = false;
  FIELDS(TrailerPawnEntry, pawnId, x, y, level, skinId, dead)
};

struct TrailerTeamConfig {
  std::string playerName = "Joueur";
  int energy = 50;
  std::string kingSkinId, boatId, ridozId;
  std::vector<TrailerPawnEntry> pawns;
  FIELDS(TrailerTeamConfig, playerName, energy, kingSkinId, boatId, ridozId, pawns)
};

struct TrailerConfig {
  std::string mapName;       // empty: the first
  std::string mapAssetPath;  // only read, where a preset has no name
  bool useMapEnvironment = true;
  content::MapEnvironment environment = content::MapEnvironment::Swamp;
  int energyTileValue = 0;  // 0: the map's
  bool showEverything = true;
  TrailerTeamConfig team1{.playerName = "Joueur 1"}, team2{.playerName = "Joueur 2"};
  FIELDS(TrailerConfig, mapName, mapAssetPath, useMapEnvironment, environment, energyTileValue, showEverything, team1,
         team2)

  TrailerTeamConfig& Team(int index) { return index == 0 ? team1 : team2; }
  const TrailerTeamConfig& Team(int index) const { return index == 0 ? team1 : team2; }

  static std::string PresetsFolder();
  static std::string SanitizeName(std::string_view name);
  static std::vector<std::string> ListPresets();
  bool Save(std::string_view presetName) const;  // false when the file cannot be written; a blank name asks for none
  static std::optional<TrailerConfig> Load(std::string_view presetName);  // none after a line in the log
};

// The maps that the studio offers, under the names by which presets know them.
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
