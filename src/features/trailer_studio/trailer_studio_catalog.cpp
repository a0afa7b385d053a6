/*
 * Finds the content behind each offered map name and puts the offers in order. LoadMaps drops
 * entries without data, then sorts by MapRank, with the name to settle ties.
 */
#include "features/trailer_studio/trailer_studio_catalog.h"

#include "base/log.h"
#include "base/text.h"
#include "content/catalogues.h"

namespace features {
namespace {

constexpr std::string_view VersusMapId = "Map_1v1", multiplayerMap = "MapTD_Multiplayer_Official_desert";
constexpr std::string_view PinnedMaps[] = {"Map1v1", "MapTD_Official_desert_lvl1", "MapTD_Official_desert_lvl2",
                                           "MapTD_Official_desert_lvl3", multiplayerMap};
constexpr std::size_t unpinned = std::size(PinnedMaps);

}  // namespace

const content::MapData* TrailerMap::Data() const { return content::Get().FindMap(mapId); }

bool TrailerMap::IsVersusMap() const { return mapId.Text() == VersusMapId && !base::Lower(name).starts_with("maptd"); }

std::size_t TrailerMap::MapRank() const {
  auto pinned = static_cast<std::size_t>(std::ranges::find(PinnedMaps, name) - PinnedMaps);
  // A pinned name ranks by its place, 0 to 4. A name that is not found gives 5, which a versus map
  // keeps; others get 6, so versus maps stand between the pinned ones and the rest.
  return pinned < unpinned || IsVersusMap() ? pinned : unpinned + 1;
}

std::string_view TrailerMap::MapCategory() const {
  if (IsVersusMap()) return "Map Versus";
  if (name == multiplayerMap) return "Map TD_multi";
  return MapRank() < unpinned ? "Map TD" : "";
}

std::vector<TrailerMap> TrailerStudioCatalogSO::LoadMaps() {
  auto catalogue = engine::Load<TrailerStudioCatalogSO>(ResourcePath);
  if (!catalogue) {
    base::LogError("[TrailerStudio] Catalogue introuvable : ce build a été fait sans assets/TrailerStudioCatalog.json.");
    return {};
  }
  std::vector<TrailerMap> maps = catalogue->maps;
  // The director dereferences Data() of a selected map without a test, so no entry without data
  // may remain.
  std::erase_if(maps, [](const TrailerMap& map) { return !map.Data(); });
  std::ranges::stable_sort(maps, {}, [](const TrailerMap& map) { return std::pair(map.MapRank(), map.name); });
  return maps;
}

}  // namespace features
