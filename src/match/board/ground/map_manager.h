#pragma once
// The ground of one board: the map in force, its tiles and scenery, and where its cells lie.

#include "core/model/map_definition.h"
#include "match/board/ground/map_scenery.h"
#include "match/board/ground/map_tiles.h"
#include "match/board/match_info.h"

namespace match {

class MapManager : public Component {
 public:
  using MapEnvironment = content::MapEnvironment;

  // Maps are named by their ids in the catalogue.
  Name startMap;
  bool loadOnStart = true;
  Name mapForDuel, mapForTDSolo, mapForTDMulti, mapForTournamentArena;
  Ref<Object> tilesParent;  // none: a child "GeneratedTiles"
  Name sortingLayerName = "Default";
  std::int32_t baseSortingOrder = 0;
  MapScenery::Roots environmentBackgrounds;
  std::int32_t observatoireReferenceTiles = 13;  // size of the puzzle that fills the observatory as it is drawn
  FIELDS(MapManager, startMap, loadOnStart, mapForDuel, mapForTDSolo, mapForTDMulti, mapForTournamentArena,
         (tilesParent, engine::MayMiss), sortingLayerName, baseSortingOrder, (environmentBackgrounds, engine::MayMiss),
         observatoireReferenceTiles)

  bool SuppressPuzzleFraming = false;
  base::Event<const content::MapData&> OnMapLoaded;
  core::MapDefinition* MapDefinition() { return _definition ? &*_definition : nullptr; }  // as the rules see it

  void Created() override;
  void Started() override;
  void SetMatch(const MatchInfo& match) { _match = &match; }  // it must outlive this

  // --- which map ---
  const content::MapData* CurrentMap() const { return _lattice.map; }
  void LoadMap(const content::MapData& map);  // it must outlive its time on the board
  void GenerateMap();                         // draws the map in force anew
  // Without effect where the map is in force already, or none is set.
  void SelectMapForDuel(MapEnvironment shownIn = MapEnvironment::None);
  void SelectMapForTournamentArena();  // else the duel map, in the desert
  void SelectMapForTDSolo();
  void SelectMapForTDMulti();
  void SetEnvironmentOverride(MapEnvironment environment);
  const std::optional<base::Rect>& ShrunkRoomBounds() const { return _scenery.ShrunkRoomBounds(); }

  // --- where and in front of what; places are in this object's space ---
  int Width() const { return _lattice.Width(); }
  int Height() const { return _lattice.Height(); }
  Vec2 GetTileWorldPosition(int x, int y) const { return _lattice.PositionOf(x, y); }
  Position WorldToGrid(Vec2 place) const { return _lattice.WorldToGrid(place); }
  Vec2 GetTileContentOffset(int x, int y) const;
  base::Rect GetMapLocalBounds() const { return _lattice.Bounds(); }
  int GetTileSortingOrder(int x, int y) const { return _tiles.OrderOf({x, y}); }
  int GetSortingOrderForPosition(int x, int y) const { return _lattice.OrderOf(x, y); }

  // --- what lies there, in the map's own coordinates ---
  bool IsWalkable(Position tile) const;
  Position GetKingSpawnPosition(int team) const;
  std::vector<Position> GetSpawnPositions(int team, bool withKing) const;
  std::vector<Position> GetEnergySpawnPositions() const;  // those that still stand

  // --- energy tiles that are destroyed ---
  void RemoveEnergySpawnPosition(Position tile);
  Sequence AnimateEnergyTileDestruction(int x, int y, float seconds) const { return _tiles.FadeOut({x, y}, seconds); }

 private:
  void Select(Name mapId);
  void ForgetEnergyTile(Position tile);
  int FramePuzzle();
  void FitScenery();

  const MatchInfo* _match = &MatchInfo::None();
  MapLattice _lattice;
  MapTiles _tiles{_lattice};
  MapScenery _scenery{environmentBackgrounds};
  std::optional<core::MapDefinition> _definition;
  int _framedTiles = 0;  // of the puzzle in force
  std::unique_ptr<content::MapData> _duelMapElsewhere;  // in another environment
};

}  // namespace match
