/*
 * Keeps the map in force and draws the board from it. Selecting or loading sets the lattice's map,
 * and GenerateMap derives the rules' definition, the framing, the scenery and the tiles from that.
 * Tiles destroyed in play are recorded beside the map's data, not in it, and applied again on each
 * redraw until another map is loaded.
 */
#include "match/board/ground/map_manager.h"

#include <algorithm>

#include "base/log.h"
#include "content/catalogues.h"
#include "engine/graphics/screen.h"

namespace match {

using content::MapData, content::MapEnvironment;

void MapManager::Created() {
  WhileAlive(engine::ScreenChanged(), &MapManager::FitScenery);  // before cameras ask how far it reaches
}

void MapManager::Started() {
  // A map that was loaded before this point wins over the start map. With loadOnStart off, the
  // start map is in force but not drawn. OnMapLoaded is not raised on this path.
  if (CurrentMap() || _match->IsPuzzleSprint()) return;
  _lattice.map = content::Get().FindMap(startMap);
  if (loadOnStart && CurrentMap()) GenerateMap();
}

// --- which map --------------------------------------------------------------------------------------------------

void MapManager::LoadMap(const MapData& map) {
  // The replacements belong to the former map and must go before the redraw, which would apply
  // them to the new one. Listeners are told last, when the ground is complete.
  _lattice.map = &map;
  _tiles.Forget();
  GenerateMap();
  OnMapLoaded.Raise(map);
}

void MapManager::Select(Name mapId) {
  const MapData* map = content::Get().FindMap(mapId);
  if (map && map != CurrentMap()) LoadMap(*map);
}

void MapManager::SelectMapForTDSolo() { Select(mapForTDSolo); }
void MapManager::SelectMapForTDMulti() { Select(mapForTDMulti); }

void MapManager::SelectMapForTournamentArena() {
  if (content::Get().FindMap(mapForTournamentArena)) Select(mapForTournamentArena);
  else SelectMapForDuel(MapEnvironment::Desert);
}

void MapManager::SelectMapForDuel(MapEnvironment shownIn) {
  const MapData* map = content::Get().FindMap(mapForDuel);
  if (!map) return;
  if (shownIn == MapEnvironment::None || shownIn == map->environment) return Select(mapForDuel);
  auto elsewhere = std::make_unique<MapData>(*map);
  elsewhere->displayName += " (" + std::string(base::NameOf(shownIn)) + "Clone)";
  elsewhere->environment = shownIn;
  // The former copy may still be the map in force, so it is let go only after the new one is
  // loaded. Moving the pointer leaves the new copy at its address, which the lattice now holds.
  LoadMap(*elsewhere);
  _duelMapElsewhere = std::move(elsewhere);
}

void MapManager::GenerateMap() {
  const MapData* map = CurrentMap();
  if (!map) return base::LogWarning("MapManager: No map assigned");
  if (!tilesParent) tilesParent = object().Find("GeneratedTiles");
  if (!tilesParent) tilesParent = object().AddChild("GeneratedTiles");
  _definition = map->ToMapDefinition();
  // The definition has just been made anew from the map and knows nothing of destroyed tiles.
  for (const auto& destroyed : _tiles.Replacements()) ForgetEnergyTile(destroyed.tile);
  // Framing comes before the scenery is fitted and the tiles are placed, since both depend on it.
  // The environment is shown before the fit, which works on the active root.
  _framedTiles = FramePuzzle();
  _scenery.Show(map->environment);
  FitScenery();
  _tiles.Build({tilesParent, sortingLayerName, baseSortingOrder});
  base::LogInfo("MapManager: Generated map '" + map->displayName + "' (" + std::to_string(map->width) + "x" +
                std::to_string(map->height) + "), destroyedTiles=" + std::to_string(_tiles.Replacements().size()));
}

void MapManager::FitScenery() {
  // Each fit starts from the authored placement; otherwise every change of the screen would shrink
  // the room further. A puzzle of 7 tiles against a reference of 13 asks for a scale of 7/13,
  // about 0.54, and one of 13 or more for 1.
  _scenery.RestorePlacements();
  if (_framedTiles < 1) return;
  float scale = static_cast<float>(_framedTiles) / static_cast<float>(std::max(1, observatoireReferenceTiles));
  _scenery.Fit(std::min(1.0f, scale), transform().ToWorld(-MapLattice::CenterVisualOffset).Flat());
}

// Brings the playable part of an observatory puzzle into the middle, and gives its size in tiles; 0 for other maps.
int MapManager::FramePuzzle() {
  _lattice.framingShift = {};
  const MapData& map = *CurrentMap();
  if (SuppressPuzzleFraming || !_match->IsPuzzleMode() || map.environment != MapEnvironment::Observatoire) return 0;
  Position low{map.width, map.height}, high = Position::None;
  for (int y = 0; y < map.height; ++y)
    for (int x = 0; x < map.width; ++x) {
      if (!map.IsValidPosition({x, y})) continue;
      low = {std::min(low.X, x), std::min(low.Y, y)};
      high = {std::max(high.X, x), std::max(high.Y, y)};
    }
  if (high.IsNone()) return 0;
  auto middle = [](int from, int to) { return static_cast<float>(from + to) / 2; };
  // On a plain 11 x 11 map with valid tiles from (2, 3) to (6, 5), the middle is (4, 4) and the
  // centre (5, 5), so the shift is (-1, -1). The size is the longer side, 6 - 2 + 1 = 5.
  _lattice.framingShift = _lattice.Point(middle(low.X, high.X), middle(low.Y, high.Y)) - _lattice.Centre();
  return std::max(high.X - low.X, high.Y - low.Y) + 1;
}

void MapManager::SetEnvironmentOverride(MapEnvironment environment) {
  // With no framed size, a later change of the screen only restores the scenery. The next
  // GenerateMap shows the map's own environment again.
  _framedTiles = 0;
  _scenery.Show(environment);
  _scenery.RestorePlacements();
}

// --- what lies there --------------------------------------------------------------------------------------------

Vec2 MapManager::GetTileContentOffset(int x, int y) const {
  const content::TileTypeData* look = CurrentMap() ? CurrentMap()->GetVisualTileData(x, y) : nullptr;
  return look ? look->contentOffset : Vec2{};
}

bool MapManager::IsWalkable(Position tile) const {
  // The definition is asked first because destroyed energy tiles are changed there. With no map at
  // all, every tile counts as walkable.
  if (_definition) return _definition->IsWalkable(tile);
  return !CurrentMap() || CurrentMap()->IsValidPosition(tile);
}

Position MapManager::GetKingSpawnPosition(int team) const {
  return CurrentMap() ? CurrentMap()->GetKingSpawnPosition(team) : Position{0, 0};
}

std::vector<Position> MapManager::GetSpawnPositions(int team, bool withKing) const {
  if (!CurrentMap()) return {};
  std::vector<Position> spawns = CurrentMap()->GetPawnSpawnPositions(team);
  if (withKing) spawns.insert(spawns.begin(), GetKingSpawnPosition(team));
  return spawns;
}

std::vector<Position> MapManager::GetEnergySpawnPositions() const {
  if (!CurrentMap()) return {};
  std::vector<Position> spawns = CurrentMap()->energySpawnPositions;
  std::erase_if(spawns, [this](Position tile) { return _tiles.IsReplaced(tile); });
  return spawns;
}

// --- energy tiles that are destroyed ----------------------------------------------------------------------------

void MapManager::RemoveEnergySpawnPosition(Position tile) {
  if (_definition) ForgetEnergyTile(tile);
  _tiles.Replace(tile);
}

// Needs a definition; both callers make sure that there is one.
void MapManager::ForgetEnergyTile(Position tile) {
  std::erase(_definition->EnergySpawnLocations, tile);
  _definition->SetTile(tile, core::TileType::Normal);
}

}  // namespace match
