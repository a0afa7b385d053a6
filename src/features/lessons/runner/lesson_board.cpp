/*
 * Builds the small boards on which lessons are played. NewBoard makes an empty map, Unit adds
 * pawns to a list, and Begin turns both into the first state of a match and frames the camera;
 * until then nothing of them is on show. The map is shared with a keeper on the map manager,
 * because the match gets only a plain pointer to it.
 */
#include "features/lessons/runner/lesson_board.h"

#include "base/log.h"
#include "content/catalogues.h"
#include "core/rules/spell_executor.h"
#include "engine/graphics/camera.h"
#include "engine/objects/world.h"
#include "features/puzzles/play/puzzle_ui.h"
#include "match/board/ground/camera_controller.h"
#include "match/board/ground/map_manager.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/solo/staged_match.h"
#include "ui/loc/loc.h"

namespace features {
namespace {

// The board only points to its map, and may outlast the lesson.
struct LessonMapKeeper : Component {
  // Begin replaces this only after the match has gone over to the new map, so the old one lives
  // for as long as it is in use.
  std::shared_ptr<const content::MapData> map;
};

void RemoveStarts(content::MapData& map) {
  map.team1KingPosition = map.team2KingPosition = core::Position::None;
  // Teams 1 and 2 take over the list of team 3, whatever it holds in the new map. The pawns of a
  // lesson come from Unit, not from here.
  map.team1PawnPositions = map.team2PawnPositions = map.team3PawnPositions;
}

void LayCheckerboard(content::MapData& map) {
  map.InitializeVisualOverrides();
  // Two kinds of tile are needed to alternate. Otherwise the map stays without the pattern.
  if (!map.theme || map.theme->normalTiles.size() < 2) return;
  // The parity of x + y picks the tile: (0, 0) and (1, 1) get the first, (1, 0) the second. Only
  // normal tiles are touched, so the energy tiles have to be laid before.
  for (int y = 0; y < map.height; ++y)
    for (int x = 0; x < map.width; ++x)
      if (map.GetTileType(x, y) == core::TileType::Normal)
        map.SetVisualOverride(x, y, map.theme->GetNormalTile((x + y) % 2));
}

}  // namespace

void LessonBoard::NewBoard(int width, int height, std::vector<core::Position> energyTiles) {
  _pawns.clear();
  ForgetOrders();
  // A new map each time instead of a change to the old one, which the board may still be showing.
  _map = std::make_shared<content::MapData>(content::MapData{
      .mapId = "lesson_board", .displayName = "Leçon", .width = width, .height = height, .theme = Theme()});
  _map->environment = config ? config->environment : content::MapEnvironment::Prairie;
  RemoveStarts(*_map);
  _map->InitializeTiles();
  for (core::Position tile : energyTiles) _map->SetTileType(tile.X, tile.Y, core::TileType::Energy);
  // Energy tiles are noted twice, as a type and as spawn positions. The list is moved away here,
  // so the loop over it must come first.
  _map->energySpawnPositions = std::move(energyTiles);
  LayCheckerboard(*_map);
}

const content::TileTheme* LessonBoard::Theme() const {
  if (config) return content::Get().FindTheme(config->boardTheme);
  // Without a config the lesson borrows the look of the map on show. The result may be null, which
  // LayCheckerboard allows for.
  const content::MapData* shown = Gm && Gm->mapManager ? Gm->mapManager->CurrentMap() : nullptr;
  return shown ? shown->theme.Get() : nullptr;
}

// Returns the id by which scripts find the pawn again, or an empty name if it could not be made.
// Any team but blue counts as red.
base::Name LessonBoard::Unit(int team, base::Name pawnId, int x, int y, int level, std::string_view tag) {
  const content::PawnDatabase& champions = content::Get().pawns;
  if (champions.allPawns.empty()) {
    base::LogError("[ArenaLesson] PawnDatabase introuvable.");
    return {};
  }
  base::Name owner = team == blueTeam ? Blue : Red;
  std::optional<core::Pawn> pawn =
      pawnId == "king" ? champions.CreateKing(owner, {x, y}) : champions.CreatePawn(pawnId, owner, {x, y});
  if (!pawn) {
    base::LogError("[ArenaLesson] Champion inconnu : " + pawnId.String());
    return {};
  }
  // The tag tells two of the same champion apart, as Placed stops at the first match.
  if (!tag.empty()) pawn->Id = pawn->Id.String() + "_" + std::string(tag);
  // A level of 1 or less leaves the pawn as created, and anything above 3 counts as 3.
  if (level > 1) pawn->SetStartingLevel(static_cast<core::EvolutionLevel>(std::min(level, 3)));
  _pawns.push_back(*pawn);
  return pawn->Id;
}

// Points into the list, so the next Unit or NewBoard may make it invalid. Changes count only
// before Begin, which copies the pawns into the match.
core::Pawn* LessonBoard::Placed(base::Name id) {
  for (core::Pawn& pawn : _pawns)
    if (pawn.Id == id) return &pawn;
  return nullptr;
}

Sequence LessonBoard::Begin(int blueEnergy, int redEnergy) {
  if (!Gm || !_map) co_return;
  // The links must be there before FirstState copies the list.
  core::SpellExecutor::LinkPlacedSummonsToOwners(_pawns);
  core::GameState state = FirstState(blueEnergy, redEnergy);
  // The names are read before the state is moved into the match.
  Gm->LocalUsername = state.Players[blueTeam].Name.String();
  Gm->OpponentUsername = state.Players[redTeam].Name.String();
  Gm->staged().StartLessonMatch(std::move(state), _map.get());
  if (Gm->mapManager) Gm->mapManager->object().GetOrAdd<LessonMapKeeper>().map = _map;
  if (auto* puzzlePanel = world().Find<PuzzleUI>(engine::Inactive::Include)) puzzlePanel->HideForLesson();
  FrameBoard();
  ForgetOrders();
  co_await engine::Seconds(0.5);
}

core::GameState LessonBoard::FirstState(int blueEnergy, int redEnergy) const {
  core::GameState state;
  state.GameId = "lesson_" + lessonId;
  state.MapId = _map->mapId;
  state.BoardWidth = _map->width;
  state.BoardHeight = _map->height;
  state.Map = _map->ToMapDefinition();
  state.Phase = core::GamePhase::Preparation;
  state.DisablePassiveIncome = true;
  // Blue comes first and red second, since Begin reads the players by the index of their team.
  state.Players = {{Blue, "Learner", blueEnergy, blueTeam, 0}, {Red, "Teacher", redEnergy, redTeam, 1}};
  state.Pawns = _pawns;
  return state;
}

void LessonBoard::FrameBoard() const {
  auto* controller = world().Find<match::CameraController>();
  if (!Quiet) {
    if (controller) controller->SetLessonFraming(true);
  } else if (camera && Board) {
    // The controller is switched off so that it does not fight over the camera that is placed by
    // hand next.
    if (controller) controller->SetEnabled(false);
    FrameForPreview();
  }
}

void LessonBoard::FrameForPreview() const {
  // The four corner tiles are enough to bound the whole board. Their places are taken without a
  // test, so the board must be there, which FrameBoard checks.
  Vec2 low = *TileWorld({0, 0}), high = low;
  int right = _map->width - 1, top = _map->height - 1;
  for (core::Position corner : {core::Position{right, 0}, {0, top}, {right, top}}) {
    Vec2 at = *TileWorld(corner);
    low = {std::min(low.x, at.x), std::min(low.y, at.y)};
    high = {std::max(high.x, at.x), std::max(high.y, at.y)};
  }
  low = low - Vec2{1.2f, 0.9f};
  high = high + Vec2{1.2f, 3.8f};  // pawns stand above their tiles
  Vec2 half = (high - low) / 2, middle = low + half;
  // The size is half the height of the view, so the half width is first turned into a height by
  // the shape of the preview. For a preview twice as wide as high, a box of 16 by 6 gives max(3, 8
  // / 2) = 4.
  camera->size = std::max(half.y, half.x * PreviewSize.y / PreviewSize.x);
  engine::Transform& place = camera->transform();
  place.SetPosition({middle.x, middle.y, place.Position().z});
}

}  // namespace features
