/*
 * Holds what a map can tell about its board and turns it into the MapDefinition that the rules
 * play on. Stored tiles, spawns and energy places are separate lists; GetTileType lays them over
 * each other for display and checks, while ToMapDefinition passes them on separately. Teams count
 * from 0 here, though the fields count from 1. The editing methods keep the lists as long as the
 * board is large, and Validate reports what is wrong without changing anything.
 */
#include "content/maps/map_data.h"

#include "base/json.h"
#include "base/maths.h"
#include "base/text.h"

namespace content {
namespace {

// The place of a sign is the number of its tile type, for reading and writing alike. A changed
// order would change the meaning of every stored map.
constexpr std::string_view signs = "#.~KPkp";  // in the order of TileType

// Puts the rows one after another into a flat list: "#." and ".~" become four tiles. An error
// doesn't stop the loop, so the last one found is reported, and the result counts only if true is
// returned.
bool ReadRows(const base::Json& from, const base::Type&, void* value, std::string& error) {
  auto& tiles = *static_cast<TileRows*>(value);
  tiles.clear();
  for (const base::Json& row : from.Items()) {
    // Once flat, the list no longer shows where a row ended, so unequal rows have to be noticed
    // here. All are measured against the first.
    if (row.Text().empty() || row.Text().size() != from[0].Text().size()) error = "wants rows of equal length";
    for (char sign : row.Text()) {
      if (signs.find(sign) == signs.npos) error = "\"" + std::string(1, sign) + "\" is no tile";
      tiles.push_back(static_cast<core::TileType>(signs.find(sign)));
    }
  }
  return error.empty();
}

// One row: where it would break is the map's business.
void WriteRows(const base::Type&, const void* value, base::JsonWriter& to) {
  std::string row;
  for (core::TileType tile : *static_cast<const TileRows*>(value)) row += signs[static_cast<std::size_t>(tile)];
  to.BeginArray();
  to.Text(row);
  to.EndArray();
}

}  // namespace

using core::TileType;

FIELDS_OF(MapData, mapId, displayName, width, height, theme, tiles, team1KingPosition, team1PawnPositions,
          team2KingPosition, team2PawnPositions, team3KingPosition, team3PawnPositions, team4KingPosition,
          team4PawnPositions, team1RotationSteps, team2RotationSteps, team3RotationSteps, team4RotationSteps,
          energySpawnPositions, destroyedEnergyTileVisuals, energyTileValue, visualOverrides, environment,
          backgroundPrefab, backgroundOffset, backgroundScale, localBoatPosition, opponentBoatPositions,
          overrideBoatSortingOrder, localBoatSortingOrder, opponentBoatSortingOrder, localRidozZonePosition,
          opponentRidozZonePosition, tdMultiRidozPositions1, tdMultiRidozPositions2, tdMultiRidozPositions3,
          tdMultiRidozScale, tdMultiRidozFlipX, decorations)

// --- teams --------------------------------------------------------------------------------------------------

core::Position MapData::GetTeamKingPos(int team) const {
  // Team 0 has the fields of team1. Any number outside 0 to 3 gives None instead of reading past
  // the array.
  const Position kings[] = {team1KingPosition, team2KingPosition, team3KingPosition, team4KingPosition};
  return team >= 0 && team < 4 ? kings[team] : Position::None;
}

const MapData::Positions& MapData::GetTeamPawnPositionsArray(int team) const {
  // Static, because a reference to it is returned and must stay valid after the call.
  static const Positions none;
  const Positions* pawns[] = {&team1PawnPositions, &team2PawnPositions, &team3PawnPositions, &team4PawnPositions};
  return team >= 0 && team < 4 ? *pawns[team] : none;
}

int MapData::GetTeamRotationSteps(int team) const {
  const int steps[] = {team1RotationSteps, team2RotationSteps, team3RotationSteps, team4RotationSteps};
  return team >= 0 && team < 4 ? steps[team] : 0;
}

MapData::Positions MapData::GetPawnSpawnPositions(int team) const {
  // A copy without the unused slots. Its indices may therefore differ from the slots in the map;
  // whoever needs the slot takes the full list.
  Positions spawns = GetTeamPawnPositionsArray(team);
  std::erase_if(spawns, [](Position tile) { return !IsActiveSpawn(tile); });
  return spawns;
}

bool MapData::HasTeamSpawns(int team) const {
  // A king or a single active pawn is enough for a team to take part.
  return !GetTeamKingPos(team).IsNone() || std::ranges::any_of(GetTeamPawnPositionsArray(team), &IsActiveSpawn);
}

// The first two teams always count, even on an empty map; each of the others adds one if it has a
// spawn.
int MapData::TeamCount() const { return 2 + HasTeamSpawns(2) + HasTeamSpawns(3); }

int MapData::GetSpawnTeam(int x, int y) const {
  Position tile{x, y};
  // If teams share a tile, the one with the lowest number gets it.
  for (int team = 0; team < 4; ++team) {
    const Positions& pawns = GetTeamPawnPositionsArray(team);
    bool hasPawn = IsActiveSpawn(tile) && std::ranges::find(pawns, tile) != pawns.end();
    if (HasTeamSpawns(team) && (hasPawn || GetTeamKingPos(team) == tile)) return team;
  }
  return -1;
}

bool MapData::IsKingSpawn(int x, int y) const {
  for (int team = 0; team < 4; ++team)
    if (HasTeamSpawns(team) && GetTeamKingPos(team) == Position{x, y}) return true;
  return false;
}

// --- tiles --------------------------------------------------------------------------------------------------

TileType MapData::GetTileType(int x, int y) const {
  // Outside the board, and where the list of tiles is too short, there is a hole. Callers may thus
  // ask for any position. After that the order decides: king before pawn before energy, and the
  // stored tile only where none of them is.
  if (!Has(x, y) || IndexOf(x, y) >= tiles.size()) return TileType::Hole;
  if (IsKingSpawn(x, y)) return TileType::KingStart;
  if (GetSpawnTeam(x, y) >= 0) return TileType::PawnStart;
  if (std::ranges::find(energySpawnPositions, Position{x, y}) != energySpawnPositions.end()) return TileType::Energy;
  return tiles[IndexOf(x, y)];
}

// A spawn or an energy place on the board is valid whatever tile is stored beneath it, since
// GetTileType puts them on top.
bool MapData::IsValidPosition(Position tile) const { return GetTileType(tile) != TileType::Hole; }

const TileTypeData* MapData::GetVisualOverride(int x, int y) const {
  return Has(x, y) && IndexOf(x, y) < visualOverrides.size() ? visualOverrides[IndexOf(x, y)].Get() : nullptr;
}

const TileTypeData* MapData::GetVisualTileData(int x, int y) const {
  // A tile's own look comes first, and it shows even on a map without a theme.
  if (const TileTypeData* own = GetVisualOverride(x, y)) return own;
  if (!theme) return nullptr;
  switch (GetTileType(x, y)) {
    case TileType::Hole: return theme->GetHoleTile(0);
    case TileType::Energy: return theme->GetEnergyTile(0);
    case TileType::KingStart:
    case TileType::KingStartRed: return theme->GetKingStartTile(0);
    case TileType::PawnStart:
    case TileType::PawnStartRed: return theme->GetPawnStartTile(0);
    default: return theme->GetNormalTile(0);
  }
}

// --- around the board ---------------------------------------------------------------------------------------

base::Vec2 MapData::GetOpponentBoatPosition(int index) const {
  if (opponentBoatPositions.empty()) return defaultOpponentBoat;
  // An index out of range takes the nearest boat: of two positions, 5 gives the last and -1 the
  // first.
  return opponentBoatPositions[static_cast<std::size_t>(
      base::Clamp(index, 0, static_cast<int>(opponentBoatPositions.size()) - 1))];
}

const std::vector<base::Vec2>& MapData::GetTDMultiRidozPositions(int opponentCount) const {
  if (opponentCount == 3) return tdMultiRidozPositions3;
  // Every count other than 2 and 3 uses the first list.
  return opponentCount == 2 ? tdMultiRidozPositions2 : tdMultiRidozPositions1;
}

// --- for the rules ------------------------------------------------------------------------------------------

core::MapDefinition MapData::ToMapDefinition() const {
  core::MapDefinition map(0, 0);
  map.MapId = mapId;
  map.Name = displayName;
  map.Width = width;
  map.Height = height;
  // The tiles go over as they are stored. Spawns and energy are not drawn into them but follow in
  // lists of their own.
  map.Tiles = tiles;
  map.EnergySpawnLocations = energySpawnPositions;
  map.EnergyTileValue = energyTileValue;
  for (int team = 0; team < 4; ++team) {
    int steps = GetTeamRotationSteps(team);
    // A team without a king place gets no king spawn, but its pawns are still added. The king has
    // index 0, and all spawns of a team carry its rotation.
    if (Position king = GetTeamKingPos(team); !king.IsNone()) map.SpawnPoints.push_back({king, team, true, 0, steps});
    const Positions& pawns = GetTeamPawnPositionsArray(team);
    // Goes through the full list so that a pawn keeps the index of its slot: if only slots 0 and 2
    // are active, their spawns have 0 and 2, not 0 and 1.
    for (int i = 0; i < static_cast<int>(pawns.size()); ++i)
      if (Position pawn = pawns[static_cast<std::size_t>(i)]; IsActiveSpawn(pawn))
        map.SpawnPoints.push_back({pawn, team, false, i, steps});
  }
  return map;
}

// --- editing ------------------------------------------------------------------------------------------------

void MapData::InitializeTiles() { tiles.assign(Size(), TileType::Normal); }

void MapData::SetTileType(int x, int y, TileType type) {
  // The first edit of an empty map fills the whole board with normal tiles, so that the index
  // below exists. A position off the board changes nothing more.
  if (tiles.empty()) InitializeTiles();
  if (Has(x, y) && IndexOf(x, y) < tiles.size()) tiles[IndexOf(x, y)] = type;
}

void MapData::InitializeVisualOverrides() { visualOverrides.assign(Size(), {}); }

void MapData::SetVisualOverride(int x, int y, const TileTypeData* tile) {
  if (visualOverrides.empty()) InitializeVisualOverrides();
  if (Has(x, y) && IndexOf(x, y) < visualOverrides.size()) visualOverrides[IndexOf(x, y)] = tile;
}

void MapData::ResizeTiles(int newWidth, int newHeight) {
  // The copy is needed because the size and both lists are overwritten next, and the old places
  // can only be found with the old size.
  MapData old = *this;
  width = newWidth;
  height = newHeight;
  InitializeTiles();
  InitializeVisualOverrides();
  // Only the part common to both sizes is kept: from 3x3 to 5x2, that is 3x2. New tiles stay
  // normal and without a look of their own.
  for (int y = 0; y < std::min(height, old.height); ++y)
    for (int x = 0; x < std::min(width, old.width); ++x) {
      // The old lists may be shorter than the old board, as Edited calls this for just that case.
      // What they lack keeps its default.
      std::size_t from = old.IndexOf(x, y);
      if (from < old.tiles.size()) tiles[IndexOf(x, y)] = old.tiles[from];
      if (from < old.visualOverrides.size()) visualOverrides[IndexOf(x, y)] = old.visualOverrides[from];
    }
}

void MapData::Edited() {
  // Brings the tiles to the size of the board. With width and height unchanged, tiles that were
  // there keep their places and missing ones become normal.
  if (tiles.size() != Size()) ResizeTiles(width, height);
  visualOverrides.resize(Size());
  team1PawnPositions.resize(5);
  team2PawnPositions.resize(5);
  // Slots added for the third and fourth team are None, unlike the default positions that the
  // first two get. Existing slots stay, and those beyond five are cut off.
  team3PawnPositions.resize(5, Position::None);
  team4PawnPositions.resize(5, Position::None);
  opponentBoatPositions.resize(3, defaultOpponentBoat);
}

// --- checks -------------------------------------------------------------------------------------------------

std::vector<std::string> MapData::Validate() const {
  std::vector<std::string> problems;
  // The test for empty is not covered by the other: a board of size 0 would match an empty list.
  if (tiles.empty() || tiles.size() != Size()) problems.push_back("Tile array not properly initialized");
  if (!theme) problems.push_back("No theme assigned");

  const std::string labels[] = {"Team 1 (Blue)", "Team 2 (Red)", "Team 3 (Purple)", "Team 4 (Orange)"};
  for (int team = 0; team < 4; ++team) {
    const std::string& label = labels[team];
    Position king = GetTeamKingPos(team);
    bool plays = HasTeamSpawns(team), mustPlay = team < 2;
    // A team that takes part is faulted only for a king place that is set but not valid. One
    // without any spawn is faulted only if it is among the first two, which have to play.
    if (plays ? !king.IsNone() && !IsValidPosition(king) : mustPlay)
      problems.push_back(label + " king spawn position invalid: " + king.ToString());
    if (!plays) continue;
    Positions pawns = GetPawnSpawnPositions(team);
    for (Position pawn : pawns)
      if (!IsValidPosition(pawn)) problems.push_back(label + " pawn spawn position invalid: " + pawn.ToString());
    if (pawns.empty()) problems.push_back(label + " has no pawn spawn positions");
  }

  for (int team = 0; team < 4; ++team) {
    // An odd number of steps is a quarter turn and swaps width and height, which only a square
    // board survives. Two steps keep the shape, so 8x6 is fine with 2 and reported with 1 or 3.
    if (!HasTeamSpawns(team) || GetTeamRotationSteps(team) % 2 == 0) continue;
    if (width != height)
      problems.push_back(
          base::Format("Map uses 90°/270° rotation but is not square ({0}x{1}). Must be square.", width, height));
    // The shape is the same for all teams, so one turned team settles the matter and the problem
    // is reported once.
    break;
  }
  return problems;
}

}  // namespace content

// Stands outside the namespace because it defines a member of a template in base. It makes
// TileRows go to and from JSON by the two functions above, as rows of signs.
const base::CustomOps base::Describe<content::TileRows>::ops{.read = &content::ReadRows, .write = &content::WriteRows};
