/*
 * Stores trailer presets as JSON files in the data folder and prepares the list of maps to choose
 * from. Saving and loading build the path in the same way, so a name cleaned on saving is found
 * again on loading. Failures come back as false, nullopt or an empty list. The maps are filtered
 * against the content catalogue and sorted by rank, which also serves to name their category.
 */
#include "features/trailer_studio/trailer_config.h"

#include <filesystem>

#include "base/files.h"
#include "base/json.h"
#include "base/log.h"
#include "base/text.h"
#include "content/catalogues.h"

namespace features {
namespace {

namespace fs = std::filesystem;

// Different names can share a file: "a:b" and "a?b" both lead to a_b.json, and the later save
// replaces the earlier.
std::string PathOf(std::string_view presetName) {
  return TrailerConfig::PresetsFolder() + "/" + TrailerConfig::SanitizeName(presetName) + ".json";
}

std::optional<TrailerConfig> Unreadable(const std::string& path, const std::string& why) {
  base::LogError("[TrailerStudio] Preset illisible (" + path + ") : " + why);
  return std::nullopt;
}

constexpr std::string_view VersusMapId = "Map_1v1", multiplayerMap = "MapTD_Multiplayer_Official_desert";
// The order here is the order in which these maps are listed.
constexpr std::string_view PinnedMaps[] = {"Map1v1", "MapTD_Official_desert_lvl1", "MapTD_Official_desert_lvl2",
                                           "MapTD_Official_desert_lvl3", multiplayerMap};
constexpr std::size_t unpinned = std::size(PinnedMaps);

}  // namespace

std::string TrailerConfig::PresetsFolder() { return base::DataFolder() + "/TrailerPresets"; }

// What any of our systems forbids: presets are passed around.
std::string TrailerConfig::SanitizeName(std::string_view name) {
  // Taken as unsigned, so the bytes of accented letters are not negative and mistaken for control
  // characters.
  auto isForbidden = [](unsigned char c) {
    return c < ' ' || std::string_view("\"*/:<>?\\|").find(c) != std::string::npos;
  };
  std::string allowed(name);
  std::ranges::replace_if(allowed, isForbidden, '_');
  return std::string(base::Trim(allowed));
}

std::vector<std::string> TrailerConfig::ListPresets() {
  std::vector<std::string> names;
  try {
    // No folder yet simply means no presets, without a warning.
    if (!fs::exists(PresetsFolder())) return {};
    for (const fs::directory_entry& file : fs::directory_iterator(PresetsFolder()))
      if (file.is_regular_file() && file.path().extension() == ".json") names.push_back(file.path().stem());
  } catch (const fs::filesystem_error& failure) {
    base::LogWarning(std::string("[TrailerStudio] Lecture des presets impossible : ") + failure.what());
    return {};
  }
  std::ranges::sort(names, {}, [](const std::string& name) { return base::Upper(name); });
  return names;
}

bool TrailerConfig::Save(std::string_view presetName) const {
  // A blank name writes nothing and still counts as success.
  if (base::Trim(presetName).empty()) return true;
  std::string path = PathOf(presetName);
  if (!base::WriteFile(path, base::WriteJson(*this, {.pretty = true}))) return false;
  base::LogInfo("[TrailerStudio] Preset enregistre : " + path);
  return true;
}

std::optional<TrailerConfig> TrailerConfig::Load(std::string_view presetName) {
  std::string path = PathOf(presetName), error;
  if (!base::FileExists(path)) {
    base::LogWarning("[TrailerStudio] Preset introuvable : " + path);
    return std::nullopt;
  }
  std::optional<std::string> text = base::ReadFile(path, &error);
  // A blank file gives no preset and, unlike broken JSON, logs no error.
  if (text && base::Trim(*text).empty()) return std::nullopt;
  std::optional<base::Json> json = text ? base::Json::Parse(*text, &error) : std::nullopt;
  if (!json) return Unreadable(path, error);

  TrailerConfig config{.team1 = {}, .team2 = {}};  // a side that the file lacks is nameless
  if (std::optional<std::string> fault = base::ReadJson(*json, config)) return Unreadable(path, *fault);
  // The file name without its extension stands in: "maps/Map1v1.json" gives "Map1v1".
  if (config.mapName.empty()) config.mapName = fs::path(config.mapAssetPath).stem();
  return config;
}

const content::MapData* TrailerMap::Data() const { return content::Get().FindMap(mapId); }

// The id alone does not decide: a map with this id whose name starts with "maptd", in any case, is
// not a versus map.
bool TrailerMap::IsVersusMap() const { return mapId.Text() == VersusMapId && !base::Lower(name).starts_with("maptd"); }

std::size_t TrailerMap::MapRank() const {
  // Pinned maps rank 0 to 4 by position. A name not found gives 5, which is kept for other versus
  // maps; the rest get 6 and come last.
  auto pinned = static_cast<std::size_t>(std::ranges::find(PinnedMaps, name) - PinnedMaps);
  return pinned < unpinned || IsVersusMap() ? pinned : unpinned + 1;
}

std::string_view TrailerMap::MapCategory() const {
  if (IsVersusMap()) return "Map Versus";
  // Tested before the rank, because this map is pinned too and would otherwise count as a plain TD
  // map.
  if (name == multiplayerMap) return "Map TD_multi";
  return MapRank() < unpinned ? "Map TD" : "";
}

std::vector<TrailerMap> TrailerStudioCatalogSO::LoadMaps() {
  auto catalogue = engine::Load<TrailerStudioCatalogSO>(ResourcePath);
  if (!catalogue) {
    base::LogError(
        "[TrailerStudio] Catalogue introuvable : ce build a été fait sans assets/TrailerStudioCatalog.json.");
    return {};
  }
  // Works on a copy, so filtering and sorting leave the loaded catalogue as it is.
  std::vector<TrailerMap> maps = catalogue->maps;
  // Drops maps whose id the content catalogue does not know.
  std::erase_if(maps, [](const TrailerMap& map) { return !map.Data(); });
  // Sorts by rank, then by name; maps equal in both keep the catalogue's order.
  std::ranges::stable_sort(maps, {}, [](const TrailerMap& map) { return std::pair(map.MapRank(), map.name); });
  return maps;
}

}  // namespace features
