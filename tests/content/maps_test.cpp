// Maps, tile themes, and puzzles with their records.

#include <doctest/doctest.h>

#include "base/json.h"
#include "base/log.h"
#include "content/catalogues.h"
#include "content/maps/map_theme_sync.h"
#include "content/puzzles/puzzle_data_converter.h"
#include "content/puzzles/puzzle_match.h"

using namespace content;
using core::Position, core::TileType;

namespace {

// A map of the default size with the default spawns. Without a theme it works, but Validate
// complains about it.
MapData PlainMap(const TileTheme* theme = nullptr) {
  MapData map;
  map.theme = theme;
  map.InitializeTiles();
  return map;
}

}  // namespace

TEST_CASE("positions say what a tile is, whatever the drawn board has there") {
  TileTheme theme;
  MapData map = PlainMap(&theme);
  CHECK(map.Validate().empty());
  CHECK(map.TeamCount() == 2);
  // Puts a hole under the first king's start. GetTileType still answers KingStart, because
  // positions outweigh the drawn tiles, but the rules made from the map further down get the hole.
  map.SetTileType(4, 0, TileType::Hole);
  map.SetTileType(0, 0, TileType::Energy);
  // Both (-1, -1) and (0, 0) count as unset for pawns, so two positions remain, and the corner
  // keeps its drawn energy.
  map.team1PawnPositions = {{2, 1}, {-1, -1}, {6, 1}, {0, 0}};
  map.energySpawnPositions = {{5, 5}};
  CHECK(map.GetTileType(4, 0) == TileType::KingStart);
  CHECK(map.GetTileType(6, 1) == TileType::PawnStart);
  CHECK(map.GetTileType(5, 5) == TileType::Energy);
  CHECK(map.GetTileType(0, 0) == TileType::Energy);
  // Off the board everything is a hole, so callers can ask for neighbours without checking the
  // edges.
  CHECK(map.GetTileType(10, 0) == TileType::Hole);
  CHECK(map.GetPawnSpawnPositions(0) == MapData::Positions{{2, 1}, {6, 1}});
  CHECK(map.GetSpawnTeam(3, 7) == 1);
  // Teams count from 0, and -1 means that nobody starts there.
  CHECK(map.GetSpawnTeam(0, 0) == -1);

  core::MapDefinition rules = map.ToMapDefinition();
  CHECK(rules.GetTile({4, 0}) == TileType::Hole);
  // The order is the index in the full list, with unset entries counted: (6, 1) is the second
  // spawn left but stands at index 2.
  CHECK(rules.GetPawnSpawns(0)[1].SpawnOrder == 2);
  CHECK(rules.GetKingSpawn(1)->RotationSteps == 2);

  // For a king (0, 0) is a real position, unlike for pawns.
  map.team3KingPosition = {0, 0};
  CHECK(map.HasTeamSpawns(2));
  CHECK(!map.HasTeamSpawns(7));
}

TEST_CASE("a map says what is wrong with it") {
  MapData map = PlainMap();
  // Eight rows end at y = 7. The spawns stay where they were, so those at y = 8 and 9 are now off
  // the board.
  map.ResizeTiles(10, 8);
  // One step is a quarter turn, which would swap width and height; a half turn fits any board.
  map.team2RotationSteps = 1;
  CHECK(map.Validate() ==
        std::vector<std::string>{"No theme assigned", "Team 2 (Red) king spawn position invalid: (4, 9)",
                                 "Team 2 (Red) pawn spawn position invalid: (2, 8)",
                                 "Team 2 (Red) pawn spawn position invalid: (4, 8)",
                                 "Team 2 (Red) pawn spawn position invalid: (6, 8)",
                                 "Map uses 90°/270° rotation but is not square (10x8). Must be square."});

  TileTheme theme;
  map = PlainMap(&theme);
  map.tiles.pop_back();
  map.team2KingPosition = Position::None;
  // A team without pawns is no fault, so the king alone is reported.
  map.team2PawnPositions.clear();
  CHECK(map.Validate() == std::vector<std::string>{"Tile array not properly initialized",
                                                   "Team 2 (Red) king spawn position invalid: (-1, -1)"});
}

TEST_CASE("a resized map keeps the tiles that still fit") {
  MapData map = PlainMap();
  TileTypeData flowers;
  map.SetTileType(2, 3, TileType::Hole);
  map.SetVisualOverride(2, 3, &flowers);
  map.SetVisualOverride(20, 3, &flowers);
  // Width and height both change, so a tile has another index afterwards; tiles must be carried
  // over by position. Row 3 is the last that fits.
  map.ResizeTiles(12, 4);
  CHECK(map.tiles.size() == 48);
  CHECK(map.GetTileType(2, 3) == TileType::Hole);
  CHECK(map.GetVisualTileData(2, 3) == &flowers);
  map.ClearVisualOverride(2, 3);
  // With the override gone the theme would decide, and this map has none.
  CHECK(map.GetVisualTileData(2, 3) == nullptr);

  // Writing the width directly leaves the tiles as they were. Edited brings them in line, 5 x 4 =
  // 20, and refills the boat positions to three.
  map.width = 5;
  map.opponentBoatPositions.clear();
  // An index past the list gives a default place instead of reading out of range.
  CHECK(map.GetOpponentBoatPosition(7) == base::Vec2{31.2f, 9.7f});
  map.Edited();
  CHECK(map.tiles.size() == 20);
  CHECK(map.opponentBoatPositions.size() == 3);
}

TEST_CASE("every point of a tile leads back to it") {
  // A slanted board, a plain square one, and one whose steps both run along x.
  for (auto [stepX, stepY] :
       {std::pair<base::Vec2, base::Vec2>{{1.05f, -0.525f}, {1.05f, 0.525f}}, {{1, 0}, {0, 1}}, {{2, 0}, {4, 0}}}) {
    TileTheme theme{.cellStepX = stepX, .cellStepY = stepY, .gridOrigin = {-3, 2}};
    // On a flat board the way back isn't unique: with steps of 2 and 4, the tiles (2, 0) and (0,
    // 1) share a point. So no position is compared there.
    bool isFlat = stepY.y == 0;
    for (int x = 0; x < 12; ++x)
      for (int y = 0; y < (isFlat ? 1 : 12); ++y)
        if (!isFlat) CHECK(theme.WorldToGrid(theme.GetTilePosition(x, y)) == Position{x, y});
  }
  TileTheme straight;
  // Halves go to the even neighbour: 2.5 becomes 2, 3.5 becomes 4 and -2.5 becomes -2. Rounding
  // away from zero would pick other tiles.
  CHECK(straight.WorldToGrid({2.5f, 3.5f}) == Position{2, 4});
  CHECK(straight.WorldToGrid({-2.5f, 0}) == Position{-2, 0});
}

TEST_CASE("a tile's look is the same on every device") {
  CHECK(TileTypeData::GetPositionHash(0, 0) == 0);
  // The x part and the y part are joined by xor. Changing the hash would change the look of
  // existing boards.
  CHECK(TileTypeData::GetPositionHash(9, 9) == static_cast<std::int32_t>(664704837u ^ 174146967u));
  // This product is larger than 2147483647, so it has to wrap to a negative number, in the same
  // way everywhere.
  CHECK(TileTypeData::GetPositionHash(30, 0) == static_cast<std::int32_t>(2215682790u));
  TileTypeData tile{.baseSprite = "a", .alternativeSprites = {"b", {}}};
  CHECK(tile.GetSprite(0, 0) == "a");
  CHECK(tile.GetSprite(2, 0) == "b");
  // An unset alternative keeps its share of the positions, and the base sprite is shown there.
  CHECK(tile.GetSprite(1, 0) == "a");  // its own is unset
  TileTheme theme;
  CHECK(theme.GetEnergyTile(0) == nullptr);
  theme.normalTiles.resize(2);
  // Without energy tiles the first normal one helps out, while a normal tile is picked by the
  // remainder: 5 % 2 = 1.
  CHECK(theme.GetEnergyTile(5) == &theme.normalTiles[0]);
  CHECK(theme.GetNormalTile(5) == &theme.normalTiles[1]);
}

TEST_CASE("a map changes its theme tile by tile") {
  // The role is what remains when theme and variant are cut off. A number after an underscore
  // stays, since "tile_energy_2" is a role of its own.
  for (auto [name, role] : {std::pair{"tile_energy_prairie", "tile_energy"},
                            {"tile_energy_2", "tile_energy_2"},
                            {"tile_energy", "tile_energy"},
                            {"tile_normal_desert_WATER12", "tile_normal"},
                            {"tile_normal-water", "tile_normal"},
                            {"", ""}})
    CHECK(MapThemeSync::ExtractLogicalRole(name) == role);

  const Catalogues& all = Get();
  // A copy, so the map in the catalogue keeps its theme.
  MapData map = *all.FindMap("Map_1v1");
  const TileTheme *prairie = all.FindTheme("prairie"), *desert = all.FindTheme("desert");
  // The desert has no counterpart for the bridge, so that override stays. The worn tile isn't in
  // the prairie's lists, yet its name is enough to find a normal tile of the desert.
  TileTypeData own{.name = "bridge_old_prairie"}, worn{.name = "tile_normal7_prairie"};
  map.SetVisualOverride(1, 1, &prairie->energyTiles[0]);
  map.SetVisualOverride(2, 1, &own);
  map.SetVisualOverride(3, 1, &worn);
  MapThemeSync::RemapToTheme(&map, desert);
  CHECK(map.theme == desert);
  CHECK(map.GetVisualOverride(1, 1) == &desert->energyTiles[0]);
  CHECK(map.GetVisualOverride(2, 1) == &own);
  CHECK(map.GetVisualOverride(3, 1)->name.Text().starts_with("tile_normal"));
  CHECK(map.GetVisualOverride(3, 1)->name.Text().ends_with("_desert"));
}

// --- puzzles ------------------------------------------------------------------------------------------------

TEST_CASE("a puzzle's state numbers the pawns by their entries") {
  const PawnDatabase& pawns = Get().pawns;
  PuzzleSO puzzle{.puzzleId = "p", .mapData = PlainMap(), .playerStartEnergy = 7, .orbsPerEnergyTile = 3};
  // The first entry names no pawn and is skipped but keeps its number, so sakor becomes
  // player1_sakor_1 and the king player1_king_2.
  puzzle.playerPawns = {{},
                        {pawns.GetPawnById("sakor"), {1, 1}, core::EvolutionLevel::Silver, true},
                        {pawns.kingPawn, {2, 2}, core::EvolutionLevel::Bronze, true}};
  puzzle.enemyPawns = {{pawns.GetPawnById("wakz"), {5, 5}}};
  // The source is written as side, pawn and entry number; it becomes the id of the pawn in the
  // match.
  puzzle.enemyPawns[0].statusEffects = {{core::StatusEffectType::Shield, 2, -1, "player:sakor:1"}};
  auto state = puzzle.ToGameState("roiFantome");
  REQUIRE(state);
  const core::Pawn& sakor = state->RequirePawn("player1_sakor_1");
  CHECK(!sakor.IsAlive);
  CHECK(sakor.DuelScore == 3);
  // The king's entry carries the same flag that makes sakor dead, but a king starts alive all the
  // same.
  CHECK(state->RequirePawn("player1_king_2").IsAlive);
  CHECK(state->RequirePawn("player1_king_2").SkinId == "roiFantome");
  const core::Pawn& wakz = state->RequirePawn("player2_wakz_0");
  CHECK(wakz.Shield == 2);
  // The shield effect sets both the shield of this turn and the one renewed each turn.
  CHECK(wakz.ShieldPerTurn == 2);
  CHECK(wakz.StatusEffects[0].SourcePawnId == "player1_sakor_1");
  CHECK(state->GetPlayer("player1")->Energy == 7);
  CHECK(state->Map->EnergyTileValue == 3);
  CHECK(state->DisablePassiveIncome);

  base::LogCapture log;
  puzzle.mapData.reset();
  CHECK(!puzzle.ToGameState());
  CHECK(log.Has("PuzzleSO 'p': No MapData assigned!"));
  CHECK(!PuzzleSO::ResolveSourceRef("friend:wakz:0"));
  // Without the entry number a reference can't be resolved, even if just one such pawn exists.
  CHECK(!PuzzleSO::ResolveSourceRef("enemy:wakz"));
}

TEST_CASE("medals go by turns") {
  PuzzleSO puzzle{.goldNbTurns = 3, .silverNbTurns = 5, .bronzeNbTurns = 8};
  // Each limit still counts for its medal: 3 turns are gold, 4 silver, 8 bronze, and 9 nothing.
  for (auto [turns, medal] :
       {std::pair{3, PuzzleMedal::Gold}, {4, PuzzleMedal::Silver}, {8, PuzzleMedal::Bronze}, {9, PuzzleMedal::None}})
    CHECK(puzzle.GetMedal(turns) == medal);
  // A bronze limit of 0 switches the medals off, even for a turn count that would be gold.
  puzzle.bronzeNbTurns = 0;
  CHECK(puzzle.GetMedal(1) == PuzzleMedal::None);
}

TEST_CASE("a record becomes a puzzle and a record again") {
  core::PuzzleData record;
  record.PuzzleId = "mine";
  record.GridWidth = 4;
  record.GridHeight = 3;
  using enum TileType;
  // Ten tiles for a board of 4 x 3, row by row. The missing two become holes, which (3, 2) at
  // index 11 shows below.
  record.Tiles = {KingStart, PawnStart, PawnStart, PawnStart, PawnStart,
                  PawnStart, PawnStart, KingStart, Energy,    KingStartRed};
  record.PlayerPawns = {
      {.PawnId = "nobody"}, {.PawnId = "king", .Position = {0, 0}}, {.PawnId = "wakz", .Position = {9, 0}}};
  // The level is beyond the last one and comes out as Gold.
  record.EnemyPawns = {
      {.PawnId = "sakor",
       .Position = {1, 2},
       .Level = static_cast<core::EvolutionLevel>(9),
       .StatusEffects = {
           {.Value = 2'000'000'000}, {.Value = 2'000'000'000}, {core::StatusEffectType::DoubleHarvest, 1}}}};
  record.ActionsPerTurn = 5;
  record.ActionsPerTurnBot = 4;
  record.OrbsPerEnergyTile = 0;
  record.TurnLimit = -2;

  base::LogCapture log;
  auto puzzle = PuzzleDataConverter::ToPuzzleSO(&record, &Get().pawns, Get().FindTheme("observatoire"));
  REQUIRE(puzzle);
  CHECK(log.Has("unknown pawnId 'nobody' (skipping)"));
  CHECK(log.Has("'wakz' stands off the board"));
  // Bad pawns are logged and left out, and the king alone remains; the puzzle itself isn't refused
  // for them.
  CHECK(puzzle->playerPawns.size() == 1);
  CHECK(puzzle->enemyPawns[0].level == core::EvolutionLevel::Gold);
  CHECK(puzzle->enemyPawns[0].statusEffects[2].Value == 2);  // the editor writes 1, and means twice
  // Numbers out of range are mended: 5 and 4 actions become 3, no orbs become 4, and a negative
  // turn limit becomes 0.
  CHECK(puzzle->actionsPerTurn == 3);
  CHECK(puzzle->EffectiveActionsPerTurnBot() == 3);
  CHECK(puzzle->orbsPerEnergyTile == 4);
  CHECK(puzzle->turnLimit == 0);
  const MapData& map = *puzzle->mapData;
  CHECK(map.team1KingPosition == Position{0, 0});
  // Six tiles are pawn starts, but a team takes five. The sixth, at index 6, stays drawn on the
  // board without being a position.
  CHECK(map.team1PawnPositions == MapData::Positions{{1, 0}, {2, 0}, {3, 0}, {0, 1}, {1, 1}});
  CHECK(map.tiles[6] == PawnStart);
  CHECK(map.GetTileType(3, 2) == Hole);

  auto back = PuzzleDataConverter::FromPuzzleSO(&*puzzle, "me");
  REQUIRE(back);
  CHECK(back->OwnerId == "me");
  // The record going back has the full 12 tiles, with the holes filled in.
  CHECK(back->Tiles.size() == 12);
  CHECK(back->PlayerPawns[0].PawnId == "king");
}

TEST_CASE("a record that no match can start from is refused") {
  core::PuzzleData record;
  record.GridWidth = record.GridHeight = 5;
  // Changes a copy, expects it to be refused and returns what was logged, so each case starts from
  // the same good record.
  auto refusal = [&record](auto change) {
    core::PuzzleData changed = record;
    change(changed);
    base::LogCapture log;
    CHECK(!PuzzleDataConverter::ToPuzzleSO(&changed, &Get().pawns));
    return log.Text();
  };
  // The unchanged record must pass, or the refusals below would prove nothing about their changes.
  CHECK(PuzzleDataConverter::ToPuzzleSO(&record, &Get().pawns));
  CHECK(refusal([](auto& data) { data.GridWidth = -3; }).find("-3 x 5 tiles") != std::string::npos);
  // 5 x 2'000'000'000 doesn't fit into 32 bits, so the sides must be judged before a product is
  // trusted.
  CHECK(refusal([](auto& data) { data.GridHeight = 2'000'000'000; }) != "");
  CHECK(refusal([](auto& data) { data.PlayerStartEnergy = 2'000'000'000; }).find("Energy") != std::string::npos);
  CHECK(refusal([](auto& data) { data.PlayerPawns.assign(1000, {.PawnId = "wakz"}); }).find("Pawns") !=
        std::string::npos);

  base::LogCapture log;
  CHECK(!PuzzleDataConverter::ToPuzzleSO(&record, nullptr));
  CHECK(log.Has("PuzzleDataConverter.ToPuzzleSO: PawnDatabase is null"));
}

TEST_CASE("a puzzle is over when its rules say so") {
  const PawnDatabase& pawns = Get().pawns;
  // The limit of 3 decides the second case below: a puzzle not yet won is lost when turn 3 is
  // reached.
  PuzzleSO puzzle{.mapData = PlainMap(), .turnLimit = 3};
  puzzle.playerPawns = {{pawns.kingPawn, {0, 0}}, {pawns.GetPawnById("sakor"), {1, 1}}};
  puzzle.enemyPawns = {{pawns.kingPawn, {9, 9}}, {pawns.GetPawnById("wakz"), {8, 8}}};
  // Built once; each case changes its own copy.
  const core::GameState start = *puzzle.ToGameState();
  using enum PuzzleOutcome;
  using Change = std::function<void(core::GameState&)>;
  auto kill = [](const char* id) {
    return Change([id](core::GameState& state) { state.RequirePawn(id).IsAlive = false; });
  };
  // An empty rule asks for the enemy king's death. If both kings fall, the player has lost.
  // Surviving 2 turns is won at turn 2, before the limit. Sakor already stands on (1, 1), so
  // reaching it is won at once, but a reference without an entry number finds nobody and leaves
  // the match open.
  const struct {
    PuzzleWinRule rule;
    int turn;
    Change change;
    PuzzleOutcome outcome;
  } cases[] = {
      {{}, 1, nullptr, Undecided},
      {{}, 3, nullptr, Lost},
      {{}, 1, kill("player2_king_0"), Won},
      {{}, 1, [&](auto& state) { kill("player2_king_0")(state), kill("player1_king_0")(state); }, Lost},
      {{PuzzleWinCondition::SurviveNTurns, 2}, 1, nullptr, Undecided},
      {{PuzzleWinCondition::SurviveNTurns, 2}, 2, nullptr, Won},
      {{PuzzleWinCondition::DontLoseAnyPawn}, 1, kill("player1_sakor_1"), Lost},
      {{PuzzleWinCondition::KillAllEnemyChampions}, 1, kill("player2_wakz_1"), Won},
      {{PuzzleWinCondition::CollectNOrbs, 0, 4}, 1, [](auto& state) { state.Players[0].TotalOrbsCollected = 4; }, Won},
      {{PuzzleWinCondition::ReachTileWithPawn, 0, 0, "player:sakor:1", {1, 1}}, 1, nullptr, Won},
      {{PuzzleWinCondition::ReachTileWithPawn, 0, 0, "player:sakor", {1, 1}}, 1, nullptr, Undecided},
  };
  for (const auto& [rule, turn, change, outcome] : cases) {
    core::GameState state = start;
    // Cases without a change hold an empty function, and calling that would throw.
    if (change) change(state);
    puzzle.winConditions = {rule};
    CAPTURE(static_cast<int>(rule.Condition));
    CHECK(PuzzleMatch::CheckConditions(puzzle, state, turn).outcome == outcome);
  }
}
