/*
 * Moves a map to another theme and swaps its tile looks by name. RemapToTheme gathers the new
 * theme's tiles from its five lists, cuts the name of each look on the map down to a role, and
 * searches for a tile with that role: first exactly, then with trailing digits ignored. The name
 * alone decides, not the list a tile stands in.
 */
#include "content/maps/map_theme_sync.h"

#include "base/random.h"
#include "base/text.h"

namespace content {
namespace {

std::string_view WithoutDigits(std::string_view text) {
  while (!text.empty() && text.back() >= '0' && text.back() <= '9') text.remove_suffix(1);
  return text;
}

// "tile_normal_water2" is a tile_normal.
std::string_view WithoutWaterSuffix(std::string_view name) {
  // The digits go just for this test. A name without "water" comes back whole, so "tile_normal2"
  // keeps its 2.
  std::string_view stem = WithoutDigits(name);
  if (stem.size() < 6 || !base::EqualAnyCase(stem.substr(stem.size() - 5), "water")) return name;
  stem.remove_suffix(5);
  return stem.ends_with('_') || stem.ends_with('-') ? stem.substr(0, stem.size() - 1) : name;
}

bool IsWord(std::string_view text) {
  return !text.empty() && std::ranges::all_of(base::Characters(text), &base::IsLetter);
}

// Draws anew on each call, so two map tiles of the same role can end up with different looks.
template <class Matches>
const TileTypeData* PickOne(MapThemeSync::Candidates candidates, Matches matches) {
  std::vector<const TileTypeData*> found;
  for (const TileTypeData* candidate : candidates)
    if (matches(MapThemeSync::ExtractLogicalRole(candidate->name.Text()))) found.push_back(candidate);
  return found.empty() ? nullptr : base::SharedRandom().Pick(found);
}

}  // namespace

void MapThemeSync::RemapToTheme(MapData* map, const TileTheme* targetTheme) {
  if (!map || !targetTheme) return;
  map->theme = targetTheme;
  std::vector<const TileTypeData*> candidates;
  for (const auto* tiles : {&targetTheme->normalTiles, &targetTheme->energyTiles, &targetTheme->kingStartTiles,
                            &targetTheme->pawnStartTiles, &targetTheme->holeTiles})
    for (const TileTypeData& tile : *tiles) candidates.push_back(&tile);

  auto remap = [&](Link<TileTypeData>& tile) {
    // Empty looks stay empty, and one that is already a tile of this theme is not drawn again.
    if (!tile || std::ranges::find(candidates, tile.Get()) != candidates.end()) return;
    std::string role = ExtractLogicalRole(tile->name.Text());
    const TileTypeData* other = FindCandidateByRole(role, candidates);
    if (!other) other = FindFallbackByBaseRole(WithoutDigits(role), candidates);
    // Where neither search finds a tile, the old look stays.
    if (other) tile = other;
  };
  std::ranges::for_each(map->visualOverrides, remap);
  std::ranges::for_each(map->destroyedEnergyTileVisuals, remap);
}

std::string MapThemeSync::ExtractLogicalRole(std::string_view tileName) {
  std::string_view name = WithoutWaterSuffix(tileName);
  std::size_t last = name.rfind('_');
  // A theme is cut off only after a second underscore, so "tile_normal" doesn't shrink to "tile",
  // and only if it is all letters: "tile_normal_desert" gives "tile_normal", while "tile_normal_2"
  // stays whole.
  bool hasTheme = last != name.npos && name.find('_') != last && IsWord(name.substr(last + 1));
  return std::string(hasTheme ? name.substr(0, last) : name);
}

const TileTypeData* MapThemeSync::FindCandidateByRole(std::string_view role, Candidates candidates) {
  return PickOne(candidates, [role](const std::string& other) { return base::EqualAnyCase(other, role); });
}

// "tile_normal" also finds "tile_normal2".
const TileTypeData* MapThemeSync::FindFallbackByBaseRole(std::string_view baseRole, Candidates candidates) {
  // A name of digits alone leaves nothing here, and would match every other such name.
  if (baseRole.empty()) return nullptr;
  return PickOne(candidates,
                 [baseRole](std::string_view other) { return base::EqualAnyCase(WithoutDigits(other), baseRole); });
}

}  // namespace content
