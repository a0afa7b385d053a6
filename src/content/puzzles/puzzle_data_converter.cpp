/*
 * Converts stored puzzle records into playable puzzles and back. On the way in, the board's size
 * is checked first, then the map is built, the pawns are placed against it, and finally a game
 * state is made to test the whole against the rules' bounds. A pawn that is off the board or
 * unknown is dropped with a warning, while a failed size or bounds check refuses the entire
 * puzzle. The way out copies the fields and repeats a few of the fallbacks.
 */
#include "content/puzzles/puzzle_data_converter.h"

#include "base/log.h"
#include "base/maths.h"
#include "core/model/bounds.h"
#include "core/model/tile_set.h"

namespace content {
namespace {

using core::TileType;

constexpr int maxEffectValue = 1000;

// Replaces a value out of range instead of moving it to the nearest end: 5 with a fallback of 0
// gives 0, not 3.
int Between1And3(int value, int otherwise) { return value >= 1 && value <= 3 ? value : otherwise; }

std::vector<PuzzlePawnEntry> ToEntries(const std::vector<core::PuzzlePawnData>& pawns, const MapData& map,
                                       const PawnDatabase& pawnDb) {
  std::vector<PuzzlePawnEntry> entries;
  for (const core::PuzzlePawnData& pawn : pawns) {
    auto [x, y] = pawn.Position;
    // The test needs the finished map, which is why ToPuzzleSO builds that first. With a width of
    // 8, x may be 0 to 7.
    if (x < 0 || y < 0 || x >= map.width || y >= map.height)
      base::LogWarning("PuzzleDataConverter: '" + pawn.PawnId + "' stands off the board (skipping)");
    else if (auto entry = PuzzleDataConverter::ToEntry(pawn, pawnDb)) entries.push_back(*entry);
  }
  return entries;
}

}  // namespace

std::optional<PuzzleSO> PuzzleDataConverter::ToPuzzleSO(const core::PuzzleData* data, const PawnDatabase* pawnDb,
                                                        const TileTheme* themeOverride) {
  // Logs the reason and yields the empty optional, so that each refusal is a single return.
  auto refuse = [](const std::string& why) {
    base::LogError("PuzzleDataConverter.ToPuzzleSO: " + why);
    return std::nullopt;
  };
  // A null record gives nothing without a log entry, unlike a missing database.
  if (!data) return std::nullopt;
  if (!pawnDb) return refuse("PawnDatabase is null");
  // Testing the smaller side against 1 and the larger against the maximum covers both sides at
  // once: 0 x 5 fails the first test.
  if (std::min(data->GridWidth, data->GridHeight) < 1 ||
      std::max(data->GridWidth, data->GridHeight) > core::maxBoardSide)
    return refuse("puzzle '" + data->PuzzleId + "' has a board of " + std::to_string(data->GridWidth) + " x " +
                  std::to_string(data->GridHeight) + " tiles");

  PuzzleSO puzzle;
  puzzle.puzzleId = data->PuzzleId;
  puzzle.displayName = data->DisplayName;
  puzzle.description = data->Description;
  puzzle.mapData = BuildMapData(*data, themeOverride);
  puzzle.playerPawns = ToEntries(data->PlayerPawns, *puzzle.mapData, *pawnDb);
  puzzle.enemyPawns = ToEntries(data->EnemyPawns, *puzzle.mapData, *pawnDb);
  puzzle.winConditions = data->WinConditions;
  // 0 means no limit, since PuzzleMatch looks at the limit only from 1 up; negative numbers are
  // brought to that.
  puzzle.turnLimit = std::max(0, data->TurnLimit);
  puzzle.actionsPerTurn = Between1And3(data->ActionsPerTurn, 3);
  // Out of range, the opponent's number becomes 0 and not 3 as for the player. PuzzleOpponent asks
  // EffectiveActionsPerTurnBot instead of reading this field.
  puzzle.actionsPerTurnBot = Between1And3(data->ActionsPerTurnBot, 0);
  puzzle.playerStartEnergy = data->PlayerStartEnergy;
  puzzle.enemyStartEnergy = data->EnemyStartEnergy;
  // Fewer than one orb falls back to 4, so 0 and -2 both give 4.
  puzzle.orbsPerEnergyTile = data->OrbsPerEnergyTile < 1 ? 4 : data->OrbsPerEnergyTile;
  // The state is made of the whole puzzle, so this check has to follow the last field that is
  // filled in.
  if (auto problem = core::CheckBounds(*puzzle.ToGameState()))
    return refuse("puzzle '" + data->PuzzleId + "': " + *problem);
  return puzzle;
}

MapData PuzzleDataConverter::BuildMapData(const core::PuzzleData& data, const TileTheme* themeOverride) {
  MapData map;
  map.mapId = "puzzle_" + data.PuzzleId;
  map.displayName = data.DisplayName.empty() ? "Custom Puzzle" : data.DisplayName;
  // Sizes from ToPuzzleSO pass unchanged. The clamp is for direct callers and keeps the tile count
  // below from turning negative or huge.
  map.width = base::Clamp(data.GridWidth, 0, core::maxBoardSide);
  map.height = base::Clamp(data.GridHeight, 0, core::maxBoardSide);
  map.tiles = data.Tiles;
  // Fits the list to the board whatever its length in the record: on a 3 x 3 board, 7 tiles gain
  // two holes at the end, and of 10 the last is dropped.
  map.tiles.resize(static_cast<std::size_t>(map.width * map.height), TileType::Hole);
  map.theme = themeOverride;
  map.environment = MapEnvironment::Observatoire;
  map.team1KingPosition = map.team2KingPosition = core::Position::None;
  map.team1PawnPositions = map.team2PawnPositions = MapData::Positions(5, core::Position::None);

  // Of several start tiles for one king, the first in reading order counts.
  auto setFirst = [](core::Position& king, core::Position tile) {
    if (king.IsNone()) king = tile;
  };
  // Each side has five places, filled in reading order. A sixth start tile stays on the map but
  // gives no position.
  auto setNext = [](MapData::Positions& pawns, core::Position tile) {
    auto free = std::ranges::find(pawns, core::Position::None);
    if (free != pawns.end()) *free = tile;
  };
  for (int i = 0; i < static_cast<int>(map.tiles.size()); ++i) {
    // Tiles are stored row by row: with a width of 4, index 6 is x 2, y 1. The width cannot be 0
    // here, because the list would then be empty.
    core::Position tile{i % map.width, i / map.width};
    switch (map.tiles[static_cast<std::size_t>(i)]) {
      case TileType::KingStart: setFirst(map.team1KingPosition, tile); break;
      case TileType::KingStartRed: setFirst(map.team2KingPosition, tile); break;
      case TileType::PawnStart: setNext(map.team1PawnPositions, tile); break;
      case TileType::PawnStartRed: setNext(map.team2PawnPositions, tile); break;
      case TileType::Energy: map.energySpawnPositions.push_back(tile); break;
      default: break;
    }
  }
  return map;
}

std::optional<PuzzlePawnEntry> PuzzleDataConverter::ToEntry(const core::PuzzlePawnData& data,
                                                            const PawnDatabase& pawnDb) {
  base::Name id = base::Name::Find(data.PawnId);
  const PawnSO* pawn = pawnDb.GetPawnById(id);
  // The database also holds the king in a field of its own, so his id is compared separately.
  // Testing id keeps an empty one from matching a king without an id.
  if (!pawn && id && pawnDb.kingPawn && pawnDb.kingPawn->pawnId == id) pawn = pawnDb.kingPawn;
  if (!pawn) {
    base::LogWarning("PuzzleDataConverter: unknown pawnId '" + data.PawnId + "' (skipping)");
    return std::nullopt;
  }
  PuzzlePawnEntry entry{pawn, data.Position, data.Level, data.StartsDead, data.StatusEffects};
  // An enum can hold numbers that have no name, so the level is forced into the range from Bronze
  // to Gold.
  entry.level = base::Clamp(entry.level, core::EvolutionLevel::Bronze, core::EvolutionLevel::Gold);
  for (PuzzleStatusEffect& effect : entry.statusEffects) {
    // 5000 becomes 1000 and -5000 becomes -1000. The rule for DoubleHarvest comes after this, so
    // its minimum of 2 has the last word.
    effect.Value = base::Clamp(effect.Value, -maxEffectValue, maxEffectValue);
    // The editor writes 1 for every state without a value of its own, which would harvest once.
    if (effect.Type == core::StatusEffectType::DoubleHarvest) effect.Value = std::max(2, effect.Value);
  }
  return entry;
}

std::optional<core::PuzzleData> PuzzleDataConverter::FromPuzzleSO(const PuzzleSO* source, std::string_view ownerId) {
  // Size and tiles come from the map, so a puzzle without one cannot be stored.
  if (!source || !source->mapData) return std::nullopt;
  core::PuzzleData data;
  data.PuzzleId = source->puzzleId.Text();
  data.OwnerId = ownerId;
  data.DisplayName = source->displayName;
  data.Description = source->description;
  data.GridWidth = source->mapData->width;
  data.GridHeight = source->mapData->height;
  data.Tiles = source->mapData->tiles;
  std::ranges::transform(source->playerPawns, std::back_inserter(data.PlayerPawns), &FromEntry);
  std::ranges::transform(source->enemyPawns, std::back_inserter(data.EnemyPawns), &FromEntry);
  data.WinConditions = source->winConditions;
  data.TurnLimit = source->turnLimit;
  // The same fallbacks as in ToPuzzleSO, so these numbers stay as they are when the record is read
  // again.
  data.ActionsPerTurn = Between1And3(source->actionsPerTurn, 3);
  data.ActionsPerTurnBot = Between1And3(source->actionsPerTurnBot, 0);
  data.PlayerStartEnergy = source->playerStartEnergy;
  data.EnemyStartEnergy = source->enemyStartEnergy;
  data.OrbsPerEnergyTile = source->orbsPerEnergyTile < 1 ? 4 : source->orbsPerEnergyTile;
  return data;
}

core::PuzzlePawnData PuzzleDataConverter::FromEntry(const PuzzlePawnEntry& entry) {
  // An entry without a pawn is still written, with an empty PawnId.
  return {.PawnId = entry.pawnSO ? entry.pawnSO->pawnId.String() : "",
          .Position = entry.position,
          .Level = entry.level,
          .StartsDead = entry.startsDead,
          .StatusEffects = entry.statusEffects};
}

}  // namespace content
