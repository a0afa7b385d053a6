/*
 * Draws the open draft on the game's own board and turns mouse and touch into calls on the tools.
 * Edits raise a dirty flag, so that several in one frame cost one Rebuild. Once Enter has
 * succeeded, Frame redraws if needed, frames the camera and follows the pointer, in that order,
 * until Exit hands the camera back. A press lives in _press from its start to its release, and its
 * flags tell whether it is still waiting or has become the drag of a pawn.
 */
#include "features/puzzle_editor/board/world_board.h"

#include "content/catalogues.h"
#include "content/puzzles/puzzle_data_converter.h"
#include "engine/graphics/box_collider.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/screen.h"
#include "engine/ui/pointer_event.h"
#include "features/puzzle_editor/editor_assets.h"
#include "match/board/board_grid.h"
#include "match/board/board_renderer.h"
#include "match/board/ground/camera_controller.h"
#include "match/board/ground/map_manager.h"
#include "match/board/ground/touch_gesture_detector.h"
#include "match/board/pawns/board_pawns.h"
#include "match/board/pawns/pawn_maker.h"
#include "match/orchestration/match_session.h"
#include "ui/pointer/input_helper.h"

namespace features {

using core::Position, engine::Inactive, ui::InputHelper;

namespace {

constexpr float framingMargin = 1.7f, deadAlpha = 0.4f;
constexpr float fingertip = 0.12f;  // of a phone's height

// The area in fractions of the screen: corners (480, 0) and (1440, 1080) on 1920 by 1080 give x
// 0.25, y 0, width 0.5, height 1. Less than a pixel wide or high counts as no area.
std::optional<Rect> PartOfScreen(Ref<Object> area) {
  if (!area) return std::nullopt;
  auto corners = area->transform().Corners();
  Vec2 screen = engine::CurrentScreen().size, size = corners[2] - corners[0];
  if (size.x < 1 || size.y < 1) return std::nullopt;
  return Rect{corners[0].x / screen.x, corners[0].y / screen.y, size.x / screen.x, size.y / screen.y};
}

// In a long frame a finger comes and goes unseen.
bool HasPressed() {
  return InputHelper::PrimaryPressed() ||
         (InputHelper::TouchReleasedThisFrame() && engine::Input().Touches().front().press.wentDown);
}

}  // namespace

void EditorWorldBoard::Wire() {
  WhileAlive(session().tileChanged, [this](Position) { _isDirty = true; });
  WhileAlive(engine::ScreenChanged(), [this] { _framedIn.reset(); });
}

// --- coming and going -------------------------------------------------------------------------------------------

bool EditorWorldBoard::IsAvailable() {
  if (!_map) _map = world().Find<match::MapManager>(Inactive::Include);
  if (!_board) _board = world().Find<match::BoardRenderer>(Inactive::Include);
  // Not required: HoldCamera and FrameBoard do without it.
  if (!_camera) _camera = world().Find<match::CameraController>(Inactive::Include);
  return _map && _board && engine::Camera::Main(world());
}

bool EditorWorldBoard::Enter() {
  if (!IsAvailable() || !draft().IsOpen()) return false;
  _isActive = _isDirty = _map->SuppressPuzzleFraming = true;
  // Exit leaves _loadedMap behind, and equal tiles would keep Rebuild from loading: this forces
  // the first load.
  _isMapOnBoard = false;
  _framedIn.reset();
  _juice.Reset();
  _map->SetEnvironmentOverride(content::MapEnvironment::Observatoire);
  HoldCamera(true);
  return true;
}

void EditorWorldBoard::Exit() {
  // Also covers an Exit without a successful Enter, when _map may be null.
  if (!std::exchange(_isActive, false)) return;
  _press.reset();
  Hover({});
  _preview.Clear();
  _markers.Clear();
  _map->SuppressPuzzleFraming = false;
  HoldCamera(false);
}

// One finger paints and drags here; two still move the view.
void EditorWorldBoard::HoldCamera(bool holds) {
  if (!_camera) return;
  _camera->HoldViewOnMapReload = _camera->IncludeHolesInBounds = holds;
  if (_camera->gestureDetector) _camera->gestureDetector->SingleFingerPanEnabled = !holds;
  if (holds) return;
  _camera->FrameWithin(std::nullopt);
  _camera->SetLessonFraming(false);
}

void EditorWorldBoard::Frame() {
  if (!_isActive) return;
  if (std::exchange(_isDirty, false)) Rebuild();
  if (!_isMapOnBoard) return;
  FrameBoard();
  FollowPointer();
}

// --- drawing ----------------------------------------------------------------------------------------------------

void EditorWorldBoard::Rebuild() {
  const core::PuzzleData& data = draft().data;
  auto puzzle = content::PuzzleDataConverter::ToPuzzleSO(&data, &content::Get().pawns, ResolveSceneTheme(object()));
  if (!puzzle) return;
  // Edits to pawns alone leave the map as it is. The first test also keeps _loadedMap from being
  // read before there is one.
  if (!_isMapOnBoard || _loadedMap->tiles != data.Tiles) LoadMap(*puzzle->mapData);
  RenderPawns(*puzzle->ToGameState(match::SavedKingSkinId()));
  const core::PuzzlePawnData* selected = session().GetSelectedPawn();
  _markers.ShowSelection(selected ? Tile(selected->Position) : std::nullopt);
}

void EditorWorldBoard::LoadMap(const content::MapData& map) {
  // The map given belongs to a puzzle local to Rebuild, hence the copy. The old copy is freed only
  // after the manager has the new one, as it points to the old until then.
  auto loaded = std::make_unique<content::MapData>(map);
  _juice.BeforeMapReload(draft().data, *_map);
  _map->LoadMap(*loaded);
  _loadedMap = std::move(loaded);
  _isMapOnBoard = true;
  // The tint is multiplied into the sprite's colour, so it belongs to the load: repeated on the
  // same sprite it would grow stronger.
  for (std::size_t i = 0; i < map.tiles.size(); ++i)
    if (Object* tile = EditorTileObject(*_map, i))
      if (auto* sprite = tile->Get<Graphic>()) sprite->color = sprite->color * EditorTintOf(map.tiles[i]);
  _juice.AfterMapReload(draft().data, *_map);
  _markers.Rebuild(draft(), *_map, map.theme);
}

// Those who begin dead stand there too, palely.
void EditorWorldBoard::RenderPawns(core::GameState state) {
  // The state is a copy, so raising the dead in it leaves the draft alone. They are paled last,
  // once the render has given them objects.
  std::vector<base::Name> dead;
  for (core::Pawn& pawn : state.Pawns)
    if (!std::exchange(pawn.IsAlive, true)) dead.push_back(pawn.Id);
  _board->RenderBoard(state, true);
  _juice.AfterPawnRender(draft().data, state, *_board);
  for (base::Name pawnId : dead) match::SetPawnAlpha(_board->pawns().GetPawnObject(pawnId), deadAlpha);
}

// On phones a panel that is folded leaves the view as the author has moved it.
void EditorWorldBoard::FrameBoard() {
  std::optional<Rect> free = PartOfScreen(gridArea);
  // Empty means nothing framed yet, Rect{} framed without an area: so a missing area is framed
  // once, not in each frame.
  if (!_camera || _framedIn == free.value_or(Rect{})) return;
  if (engine::IsPhone() && _framedIn.value_or(Rect{}).width > 0) return;
  _framedIn = free.value_or(Rect{});
  _camera->SetLessonFraming(true, framingMargin);
  _camera->FrameWithin(free, engine::IsPhone() ? fingertip : 0);
}

// --- the pointer ------------------------------------------------------------------------------------------------

void EditorWorldBoard::FollowPointer() {
  bool isPinch = InputHelper::TouchCount() > 1;
  // A second finger ends the press: a drag is cancelled, a waiting touch dropped without a click.
  if (isPinch && _press && std::exchange(_press, std::nullopt)->isDrag) tools().CancelDrag();
  Tile tile = _press && _press->isPending ? FollowFinger() : PointedTile();
  // Goes before Press and Hold, so that a stroke sweeps its last tile before the release clears
  // _press.
  Hover(tile);
  _markers.ShowHover(tile, tools().IsDragging());
  _preview.Update(tools(), *_board, pointerOverlay, dragGhost);
  if (tile && !isPinch && HasPressed()) Press(*tile);
  else if (_press) Hold();
}

// Until it lifts or goes on, a second one may come to move the view: then it has touched nothing.
EditorWorldBoard::Tile EditorWorldBoard::FollowFinger() {
  Position tile = _press->tile;
  bool isStill = (InputHelper::PointerPosition() - _press->pixel).Length() <= engine::DragThreshold();
  if (isStill && InputHelper::PrimaryHeld()) return tile;
  _press->isPending = false;
  // While the finger goes on, a pawn that may be dragged gets no click, and Hold decides on the
  // drag. Lifting is a click.
  if (!MayDrag() || !InputHelper::PrimaryHeld()) tools().OnTileClicked(tile);
  return isStill ? tile : PointedTile();
}

void EditorWorldBoard::Hover(Tile tile) {
  Tile before = tools().HoveredTile();
  if (tile == before) return;
  if (!tile) return tools().OnTileHoverExit();
  tools().OnTileHoverEnter(*tile);
  // With no tile before, this sweeps from the tile to itself and reports it once.
  if (_press) Sweep(before.value_or(*tile), *tile);
}

// A quick stroke skips tiles between two frames, but leaves none out.
void EditorWorldBoard::Sweep(Position from, Position to) {
  // The longer axis advances by one tile a step, so there are no gaps. From (1, 1) to (4, 2) takes
  // 3 steps: (2, 1), (3, 1), (4, 2). The start is left out, as it was reported earlier.
  int steps = std::max(1, from.ChebyshevDistance(to));
  for (int i = 1; i <= steps; ++i)
    tools().OnTileDragEnter({from.X + (to.X - from.X) * i / steps, from.Y + (to.Y - from.Y) * i / steps});
}

void EditorWorldBoard::Press(Position tile) {
  bool isOnPawn = !session().isRepositioning && draft().FindPawnAt(tile);
  _press = {.pixel = InputHelper::PointerPosition(),
            .tile = tile,
            .isOnPawn = isOnPawn,
            .isPending = InputHelper::IsTouchActive()};
  if (!_press->isPending) tools().OnTileClicked(tile);
}

bool EditorWorldBoard::MayDrag() const { return _press->isOnPawn && session().ActiveTab() == SidebarTab::Pawns; }

void EditorWorldBoard::Hold() {
  if (!InputHelper::PrimaryHeld()) {
    if (std::exchange(_press, std::nullopt)->isDrag) tools().OnDragEnded();
    return;
  }
  if (_press->isPending || _press->isDrag || !MayDrag()) return;
  // Exactly 10 pixels, as 6 across and 8 up, is no drag yet. It then begins on the tile pressed,
  // not on the one reached.
  if ((InputHelper::PointerPosition() - _press->pixel).Length() <= WbDragThresholdPx) return;
  _press->isDrag = true;
  tools().OnBoardDragBegin(_press->tile);
}

// A pawn is taken by its picture, and put down on the ground: else nothing could go on the tiles behind one.
EditorWorldBoard::Tile EditorWorldBoard::PointedTile() {
  bool hasPointer = InputHelper::HasPointer() || InputHelper::TouchReleasedThisFrame();
  engine::Camera* camera = engine::Camera::Main(world());
  if (!hasPointer || !camera || InputHelper::IsPointerOverUI()) return std::nullopt;
  Vec2 point = camera->ScreenToWorld(InputHelper::PointerPosition());
  bool isPuttingDown = tools().CurrentDrag().CarriesPawn() || session().isRepositioning;
  if (session().ActiveTab() != SidebarTab::Tiles && !isPuttingDown)
    if (Tile pawn = PawnAt(point)) return pawn;
  // The picture is tested at the pointer itself, the ground below it: with an offset of -0.68, a
  // point at height 2 means the tile at 1.32.
  Position tile = _board->grid().WorldToGrid(point + Vec2{0, mouseYOffset});
  return draft().InBounds(tile) ? Tile(tile) : std::nullopt;
}

EditorWorldBoard::Tile EditorWorldBoard::PawnAt(Vec2 point) {
  Tile front;
  auto order = [this](Position tile) { return _board->grid().GetPawnSortingOrder(tile); };
  // Where pictures overlap, the highest sorting order wins, and the first found on a tie. Pawns
  // without a collider can't be hit.
  for (const match::BoardPawn& pawn : _board->pawns().All()) {
    auto* body = pawn.object ? pawn.object->InChildren<engine::BoxCollider>() : nullptr;
    if (body && body->Contains(point) && (!front || order(pawn.Tile()) > order(*front))) front = pawn.Tile();
  }
  return front;
}

}  // namespace features
