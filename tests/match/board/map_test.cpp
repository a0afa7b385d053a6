/*
 * Checks how the map places, sorts and draws its tiles, and what changes when another map is
 * loaded. The table comes with the duel map already loaded, which is the starting point of the
 * tests. LoadMap takes a definition anew, while GenerateMap builds the tiles again from the
 * current one and keeps changes made during the match.
 */
#include "content/device/art.h"
#include "engine/graphics/sprite_renderer.h"
#include "match/board/table.h"

using core::Position, base::Vec2;

namespace {

// Gives an empty path if there is no such tile.
std::string SpriteAt(Table& table, const char* tile) {
  engine::Object* object = table.map->object().Find(std::string("GeneratedTiles/") + tile);
  return object ? object->Get<engine::SpriteRenderer>()->sprite->Path() : "";
}

}  // namespace

TEST_CASE("the middle tile of a board lies just below the origin") {
  Table table;
  CHECK(table.map->GetTileWorldPosition(4, 4) == Vec2{0, -0.525f});
  for (Position tile : {Position{0, 0}, Position{9, 0}, Position{4, 7}})
    CHECK(table.map->WorldToGrid(table.map->GetTileWorldPosition(tile.X, tile.Y)) == tile);
  match::MapLattice plain;
  content::MapData bare;
  plain.map = &bare;
  // A lattice for bare data steps by one unit: column 0 lies 4.5 left of the middle, and row 0 at
  // -0.525 - 4.5 = -5.025.
  CHECK(plain.PositionOf(0, 0) == Vec2{-4.5f, -5.025f});
}

TEST_CASE("tiles further down stand in front") {
  Table table;
  CHECK(table.map->GetTileSortingOrder(0, 0) == 300);
  CHECK(table.map->GetTileSortingOrder(9, 9) == 57);
}

TEST_CASE("a destroyed energy tile stays ground until another map comes") {
  Table table;
  Position energy{1, 4};
  CHECK(SpriteAt(table, "Tile_1_4").find("energy") != std::string::npos);
  table.map->RemoveEnergySpawnPosition(energy);
  // The second round sees the tiles after they were generated again, which must not bring the
  // energy back.
  for (int i = 0; i < 2; ++i) {
    CHECK(SpriteAt(table, "Tile_1_4").find("normal") != std::string::npos);
    CHECK(table.map->GetEnergySpawnPositions().size() == 3);
    CHECK(table.map->MapDefinition()->GetTile(energy) == core::TileType::Normal);
    table.map->GenerateMap();
  }
  // Even the same map counts as a new one here, and all four places return.
  table.map->LoadMap(*table.map->CurrentMap());
  CHECK(table.map->GetEnergySpawnPositions().size() == 4);
}

TEST_CASE("the duel map is loaded once, or shown elsewhere as a copy") {
  Table table;
  int loaded = 0;
  // Connected after the table's own loading, so the counter sees new loads alone.
  table.map->OnMapLoaded.Connect([&](const content::MapData&) { ++loaded; });
  table.map->SelectMapForDuel();
  table.map->SelectMapForDuel(content::MapEnvironment::Prairie);
  CHECK(loaded == 0);
  // With no arena map set, the duel map is shown as a desert copy. The last check makes sure that
  // the original kept its environment.
  table.map->mapForTournamentArena = {};
  table.map->SelectMapForTournamentArena();
  CHECK(loaded == 1);
  CHECK(table.map->CurrentMap()->displayName == "La prairie (DesertClone)");
  CHECK(content::Get().FindMap("Map_1v1")->environment == content::MapEnvironment::Prairie);
}

TEST_CASE("a small observatory puzzle comes into the middle") {
  Table table;
  table.isPuzzle = true;
  content::MapData puzzle = *content::Get().FindMap("Map_1v1");
  puzzle.environment = content::MapEnvironment::Observatoire;
  // Kings, pawns and energy leave the part that turns into holes; the kings go to opposite corners
  // of what remains.
  puzzle.energySpawnPositions.clear();
  puzzle.team1KingPosition = {2, 3};
  puzzle.team2KingPosition = {5, 6};
  puzzle.team1PawnPositions = puzzle.team2PawnPositions = {};
  for (int y = 0; y < 10; ++y)
    for (int x = 0; x < 10; ++x)
      if (x < 2 || x > 5 || y < 3 || y > 6) puzzle.SetTileType(x, y, core::TileType::Hole);
  table.map->LoadMap(puzzle);
  Vec2 a = table.map->GetTileWorldPosition(3, 4), b = table.map->GetTileWorldPosition(4, 5);
  CHECK((a + b).x / 2 == doctest::Approx(0));
  CHECK((a + b).y / 2 == doctest::Approx(-0.525));
  table.map->SuppressPuzzleFraming = true;
  // The switch takes effect when the tiles are generated, and the usual place of (4, 4) returns.
  table.map->GenerateMap();
  CHECK(table.map->GetTileWorldPosition(4, 4) == Vec2{0, -0.525f});
}
