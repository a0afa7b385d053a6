/*
 * Moves the match camera smoothly towards a target view, which comes from a default framing of the
 * board or from the player's wheel, keys, drag and touch. The map bounds are worked out first,
 * then the default view from them, then the target, which is clamped to the limits; changing this
 * order would frame the board with old measures. Panning or pinching ends the automatic following,
 * and a reset resumes it. Lessons, a card at the side and a free part of the screen each alter the
 * default view.
 */
#include "match/board/ground/camera_controller.h"

#include "base/maths.h"
#include "content/device/device_platform.h"
#include "core/model/spell.h"
#include "engine/graphics/camera.h"
#include "engine/objects/world.h"
#include "engine/ui/input_field.h"
#include "match/board/board_grid.h"
#include "match/board/board_renderer.h"
#include "match/board/ground/camera_adaptateur_sprite_world.h"
#include "match/board/ground/map_manager.h"
#include "match/board/ground/touch_gesture_detector.h"
#include "ui/pointer/input_helper.h"

namespace match {
namespace {

// The direction must not be zero, as its length is the divisor; callers check that first.
Vec2 Unit(Vec2 direction) { return direction / direction.Length(); }

// The tile on which the pawn will stand by then.
Position PlannedTile(const MatchInfo& match, const Pawn& pawn) {
  // The first pending move of the pawn decides.
  for (const core::GameAction& action : match.PendingActions())
    if (action.Type == core::ActionType::Move && action.PawnId == pawn.Id) return action.TargetPosition;
  return pawn.Position;
}

// An area reaches past its centre by half its longer side, in whole tiles: range 3 with an area of
// 3 by 1 gives 4. Without spells the reach is 0.
int LongestReach(const Pawn& pawn) {
  int longest = 0;
  for (const core::Spell& spell : pawn.AvailableSpells())
    longest = std::max(longest, spell.Range + std::max(spell.AreaWidth, spell.AreaHeight) / 2);
  return longest;
}

}  // namespace

FIELDS_OF(CameraController, smoothTime, minOrthoSize, clearPart, viewOffset, nearest, maxZoomOutMultiplier,
          scrollZoomSpeed, touchZoomSpeedMultiplier, panSpeed, touchPanSpeedMultiplier,
          (playerInputController, engine::MayMiss), (boardRenderer, engine::MayMiss), (mapManager, engine::MayMiss),
          gestureDetector, (spriteAdapter, engine::MayMiss))

bool CameraController::AutoFrameOnSelection() { return !content::DevicePlatform::IsMobile(); }

void CameraController::Created() { WhileAlive(engine::ScreenChanged(), &CameraController::FollowScreen); }

void CameraController::Started() {
  _camera = object().Get<engine::Camera>();
  // References that were set beforehand win; only empty ones are looked up.
  if (!playerInputController) playerInputController = world().Find<PlanningInput>();
  if (!boardRenderer) boardRenderer = world().Find<BoardRenderer>();
  if (!mapManager) mapManager = world().Find<MapManager>();
  if (!spriteAdapter) spriteAdapter = object().Get<CameraAdaptateurSpriteWorld>();
  ComputeMapBounds();
  ComputeDefaultView();
  // Without map bounds there is no board to frame, so the view starts from where the camera
  // stands.
  _target =
      _limits.map ? _default : CameraView{transform().Position().Flat() + viewOffset, _camera ? _camera->size : 0};
  // Enabled does nothing until this is set, since the input it listens to is only looked up above.
  // The first subscription is therefore made here, and Enabled renews it later.
  _isReady = true;
  Listen();
  if (mapManager) WhileAlive(mapManager->OnMapLoaded, [this](const content::MapData&) { OnMapSwapped(); });
}

void CameraController::Enabled() {
  if (_isReady) Listen();
}

void CameraController::Listen() {
  if (playerInputController)
    WhileEnabled(playerInputController->OnInputStateChanged, &CameraController::OnInputStateChanged, "planning");
}

void CameraController::Frame() {
  if (!_camera) return;
  // A replay of history shuts out input by hand, but the camera goes on gliding to its target
  // below.
  if (!boardRenderer || !boardRenderer->match().IsReplayingHistory()) TakeManualInput();
  float delta = world().clock().delta;
  Vec3 place = transform().Position();
  transform().SetPosition({base::SmoothDamp(place.x, _target.center.x, _speed.x, smoothTime, delta),
                           base::SmoothDamp(place.y, _target.center.y, _speed.y, smoothTime, delta), place.z});
  _camera->size = base::SmoothDamp(_camera->size, _target.size, _zoomSpeed, smoothTime, delta);
}

// --- the default view -------------------------------------------------------------------------------------------

void CameraController::ComputeMapBounds() {
  // Emptied first, so that an early return leaves no bounds of an earlier map.
  _limits = {};
  if (!boardRenderer || !mapManager || !mapManager->CurrentMap()) return;
  if (boardRenderer->match().IsLiveSpectator()) viewOffset = {};  // who only watches has no panel below the board
  // Left empty until a tile counts, which tells a map without such tiles from one whose corner
  // lies at zero.
  std::optional<Vec2> low, high;
  for (int y = 0; y < mapManager->Height(); ++y)
    for (int x = 0; x < mapManager->Width(); ++x) {
      if (!IncludeHolesInBounds && !mapManager->IsWalkable({x, y})) continue;
      Vec2 at = WorldOf({x, y});
      low = low ? Vec2{std::min(low->x, at.x), std::min(low->y, at.y)} : at;
      high = high ? Vec2{std::max(high->x, at.x), std::max(high->y, at.y)} : at;
    }
  if (!low) return;
  // The tiles were measured at their centres, so half a diamond is added on each side. Centres
  // from 0 to 10 with a half width of 1 give bounds from -1 to 11.
  Vec2 half = HalfDiagonal(), size = *high - *low + half * 2;
  _limits.map = base::Rect{low->x - half.x, low->y - half.y, size.x, size.y};
}

// As near as the board in play fits between the panels.
float CameraController::UsualSize() const {
  float size = spriteAdapter ? spriteAdapter->TargetOrthoSize() : 0;
  if (nearest <= 1 || size <= 0 || !_limits.map || !_camera) return size;
  // clearPart is a share of the view. A board 12 high in a clear height of 0.75 needs a view 16
  // high, which is a size of 8, since the size is half the height.
  float fitting =
      std::max(_limits.map->height / clearPart.height, _limits.map->width / _camera->Aspect() / clearPart.width) / 2;
  // The view never gets wider than the usual size, nor nearer than that divided by nearest. The
  // checks above make sure that the lower limit is not above the upper one, as std::clamp
  // requires.
  return std::clamp(fitting, size / nearest, size);
}

std::optional<float> CameraController::LessonSize() const {
  if (!_lessonMargin || !_limits.map) return std::nullopt;
  // The lower bound keeps a tiny aspect from blowing up the division below.
  float aspect = std::max(0.1f, _camera ? _camera->Aspect() : 1);
  // With a margin of 1.2, a board of 24 by 10 and an aspect of 2, the width decides: 24 / 2 = 12,
  // times 1.2, halved, is 7.2.
  return std::max(minOrthoSize, *_lessonMargin * std::max(_limits.map->height, _limits.map->width / aspect) / 2);
}

void CameraController::ComputeDefaultView() {
  float size = UsualSize();
  if (size <= 0 && _camera) size = _camera->size;
  std::optional<float> lesson = LessonSize();
  // A lesson can only bring the view nearer, never take it further away.
  _default.size = std::min(size, lesson.value_or(size));
  float full = spriteAdapter ? std::max(spriteAdapter->TargetOrthoSize(), size) : size;
  // The offset shrinks with the size, so the board keeps its place on the screen. At size 6
  // instead of 8 three quarters of it are used.
  Vec2 offset = lesson ? Vec2{0, _lessonLift} : viewOffset * (size / std::max(full, 0.01f));
  _default.center = _limits.map ? _limits.map->Center() + offset : transform().Position().Flat();
  if (!_limits.map || !_camera) return;
  // A free part takes precedence over the card. Both need the map and the camera, which the line
  // above has checked.
  if (_freePart) _default = ViewWithin(*_freePart);
  else if (_cardEdge > 0) _default = ViewBesideCard(_default);
}

CameraView CameraController::ViewWithin(const base::Rect& freePart, float leastTile) const {
  float aspect = _camera->Aspect();
  // The view is as high as the tighter of the two directions demands for the whole board to fit
  // into the free part.
  float height = std::max(_limits.map->height / freePart.height, _limits.map->width / aspect / freePart.width);
  // Limits the height so that a tile's width is at least leastTile of it: tiles 2 wide and 0.1
  // allow a height of 20. The board may then reach beyond the free part.
  if (leastTile > 0) height = std::min(height, 2 * HalfDiagonal().x / leastTile);
  // Moves the view against the free part's distance from the middle. With a part centred at 0.625
  // and a view 16 high, the view's centre lies 2 below the board's.
  Vec2 offCentre = (freePart.Center() - Vec2{0.5f, 0.5f}) * Vec2{height * aspect, height};
  return {_limits.map->Center() - offCentre, height / 2};
}

// As near to the usual place as the card allows. Where the room ends too early for that, the view comes nearer. Board
// and pawns keep clear of what lies above them, too, also while a banner there lowers it.
CameraView CameraController::ViewBesideCard(CameraView usual) const {
  // Shares of the width, counted from the middle of the screen, so a card that ends at 0.3 gives
  // -0.2. The edge must be above zero, as it is a divisor below; the caller makes sure of it.
  float left = _cardEdge - 0.5f, right = clearPart.Right() - 0.5f, aspect = _camera->Aspect();
  float width = 2 * usual.size * aspect;
  if (const auto& room = mapManager->ShrunkRoomBounds())
    width = std::min(width, (_limits.map->x - room->x) / _cardEdge);
  // Comes after the limit of the room and outranks it: the board has to fit between card and right
  // edge. A board 6 wide between 0.3 and 0.9 needs a width of at least 10.
  width = std::max(width, _limits.map->width / (right - left));
  usual.size = width / aspect / 2;
  // Brings the board's left edge to the card's edge if it would lie behind it; a view that already
  // leaves it clear stays.
  usual.center.x = std::min(usual.center.x, _limits.map->x - left * width);
  constexpr float headroom = 1.2f;  // pawns reach higher than the tiles on which they stand
  // A banner takes its height from the top of the clear part alone, so the middle sinks by half of
  // that.
  float middle = clearPart.Center().y - _lowered / 2 - 0.5f;
  usual.center.y = _limits.map->Center().y + headroom / 2 - middle * 2 * usual.size;
  return usual;
}

void CameraController::StandBeside(float cardEdge, float lowered) {
  constexpr float noticeable = 0.004f;
  // Small changes are ignored because recomputing sets the target back to the default view.
  if (std::abs(_cardEdge - cardEdge) < noticeable && std::abs(_lowered - lowered) < noticeable) return;
  _cardEdge = cardEdge;
  _lowered = lowered;
  RecomputeBounds();
}

void CameraController::FrameWithin(std::optional<base::Rect> freePart, float leastTile) {
  _freePart = freePart;
  RecomputeBounds();
  if (!freePart || !_limits.map || !_camera || leastTile <= 0) return;
  // The least tile size shapes only this target. The default view was computed without it, so a
  // later reset shows the whole board in the free part.
  _target = ViewWithin(*freePart, leastTile);
  ClampTarget();
}

// Who has moved the view keeps it.
void CameraController::FollowScreen() {
  // The listening began in Created, so a change of the screen may come before Started has found
  // the references.
  if (!_isReady) return;
  ComputeDefaultView();
  if (_isAutoFollowing) _target = _default;
  // Also needed for a view moved by hand, as the limits depend on the aspect.
  ClampTarget();
  if (!_isAutoFollowing || !_camera || !IsEnabled()) return;
  // Jumps there at once, without the gliding of Frame.
  transform().SetPosition({_target.center, transform().Position().z});
  _camera->size = _target.size;
}

void CameraController::ResetToDefault() {
  _isAutoFollowing = true;
  _target = _default;
  ClampTarget();
}

void CameraController::RecomputeBounds() {
  ComputeMapBounds();
  ComputeDefaultView();
  _target = _default;
  ClampTarget();
}

void CameraController::OnMapSwapped() {
  if (!HoldViewOnMapReload) return RecomputeBounds();
  // Takes the new map's limits but leaves the target where it is, apart from clamping.
  ComputeMapBounds();
  ClampTarget();
}

void CameraController::SetLessonFraming(bool on, float margin, float lift) {
  // No margin means no lesson, and then the lift isn't used either.
  _lessonMargin = on ? std::optional(margin) : std::nullopt;
  _lessonLift = lift;
  ComputeMapBounds();
  ComputeDefaultView();
  ResetToDefault();
}

void CameraController::ClampTarget() {
  // The room is read anew at every clamp and not kept from the last change of the map.
  if (mapManager) _limits.room = mapManager->ShrunkRoomBounds();
  if (_camera) _target = _limits.Clamp(_target, _camera->Aspect());
}

CameraView CameraController::RestingView() const {
  // Clamps a copy of the default view, so asking for it moves nothing.
  return _camera ? _limits.Clamp(_default, _camera->Aspect()) : _default;
}

// --- while a turn is planned ------------------------------------------------------------------------------------

void CameraController::OnInputStateChanged(InputState state, const Pawn* pawn, const core::Spell* spell) {
  if (!boardRenderer) return;
  Position tile = pawn ? PlannedTile(boardRenderer->match(), *pawn) : Position::None;
  // Set before the return below, so that zooming with the wheel has its focus even where selecting
  // doesn't frame the view.
  _wheelTarget = pawn ? WorldOf(tile) : _default.center;
  if (!AutoFrameOnSelection()) return;
  // A pawn with no spell chosen yet. The view is reset only if some end of its reach lies outside
  // the clear part.
  bool hasMoved = state == InputState::SpellTargeting && pawn && !spell;
  if (state == InputState::WaitingForTurn || (hasMoved && !Shows(tile, LongestReach(*pawn)))) ResetToDefault();
}

// Who looked closer may miss what the pawn can strike from its new tile.
bool CameraController::Shows(Position tile, int reach) const {
  if (!_camera) return true;
  // Measured on the target and not on the camera, which may still be gliding there.
  Vec2 view = Vec2{_target.size * _camera->Aspect(), _target.size} * 2;
  Vec2 corner = _target.center - view / 2 + clearPart.Min() * view, size = clearPart.Size() * view;
  const BoardGrid& grid = boardRenderer->grid();
  return std::ranges::all_of(core::directions, [&](Position way) {
    // Ends are kept on the board, since nothing beyond it needs to be seen: from column 1 a reach
    // of 4 to the left ends at 0, not -3.
    Position end{base::Clamp(tile.X + way.X * reach, 0, grid.Width() - 1),
                 base::Clamp(tile.Y + way.Y * reach, 0, grid.Height() - 1)};
    return base::Rect{corner.x, corner.y, size.x, size.y}.Contains(WorldOf(end));
  });
}

// The closer the view, the nearer its middle is to the pawn; the rest of the board stays in sight.
Vec2 CameraController::ComputeOffsetCenter(Vec2 focus, float size) const {
  float range = minOrthoSize - _default.size;
  // 0 at the default size and 1 at the nearest. With a default of 8 and a minimum of 4, size 6
  // gives -2 / -4 = 0.5; zoomed out past the default it stays 0.
  float closeness = range == 0 ? 0 : base::Clamp01((size - _default.size) / range);
  Vec2 inwards = _default.center - focus;
  // A pawn at the default centre has no direction inwards, and normalising it would divide by
  // zero.
  Vec2 near = inwards.Length() > 0.01f ? focus + Unit(inwards) * HalfDiagonal().Length() : focus;
  return base::Lerp(focus + inwards * 0.25f, near, closeness);
}

// --- by hand ----------------------------------------------------------------------------------------------------

void CameraController::TakeManualInput() {
  // During a gesture wheel, mouse and keys are left out, so the same movement can't count twice.
  if (gestureDetector && gestureDetector->IsGesturing) return TakeTouch(*gestureDetector);
  TakeWheel();
  TakeDrag();
  TakeKeys();
}

float CameraController::ZoomedBy(float change) const {
  // A positive change enlarges the size and so zooms out. The far limit grows with the default
  // size, the near one is fixed.
  return base::Clamp(_target.size + change * scrollZoomSpeed, minOrthoSize, _default.size * maxZoomOutMultiplier);
}

void CameraController::Pan(Vec2 by) {
  _isAutoFollowing = false;
  _target.center += by;
  ClampTarget();
}

void CameraController::TakeTouch(const TouchGestureDetector& gestures) {
  if (std::abs(gestures.PinchZoomDelta) > 0.001f) {
    _isAutoFollowing = false;
    // The sign is turned, so a positive pinch delta brings the view nearer.
    _target.size = ZoomedBy(-gestures.PinchZoomDelta * touchZoomSpeedMultiplier);
    ClampTarget();
  }
  // The view is twice the size high. At size 9 on 1080 pixels, 60 pixels make one unit before the
  // multiplier.
  float unitsPerPixel = 2 * _camera->size / engine::CurrentScreen().size.y;
  if (gestures.PanScreenDelta.Length() > 0.03f)
    Pan(-gestures.PanScreenDelta * (unitsPerPixel * touchPanSpeedMultiplier));
}

void CameraController::TakeWheel() {
  constexpr float unitsPerWheel = -0.015f;
  float wheel = engine::Input().Wheel().y;
  if (std::abs(wheel) <= 0.01f || ui::InputHelper::IsScreenPointOverUI(engine::Input().MousePosition())) return;
  _target.size = ZoomedBy(wheel * unitsPerWheel);
  // The wheel doesn't end the following, so the centre keeps moving with the zoom. After a pan or
  // pinch only the size changes.
  if (_isAutoFollowing) _target.center = ComputeOffsetCenter(_wheelTarget, _target.size);
  ClampTarget();
}

void CameraController::TakeDrag() {
  engine::Press button = engine::Input()[engine::MiddleButton];
  auto mouse = [this] { return _camera->ScreenToWorld(engine::Input().MousePosition()); };
  if (button.wentDown) _dragged = mouse();
  if (_dragged && button.isHeld) {
    Pan(*_dragged - mouse());
    _dragged = mouse();
  }
  if (button.wentUp) _dragged.reset();
}

void CameraController::TakeKeys() {
  using engine::Key;
  if (engine::As<engine::InputField>(engine::Selected(world()))) return;  // the arrows move its caret
  auto held = [](Key key) { return engine::Input()[key].isHeld ? 1.0f : 0.0f; };
  // Opposite keys cancel each other out.
  Vec2 direction{held(Key::Right) - held(Key::Left), held(Key::Up) - held(Key::Down)};
  // Who explains the board is answered by the same keys.
  bool isExplained = playerInputController && playerInputController->InputBlocked;
  // While an explanation blocks input the keys lose their panning, and they regain it only once no
  // direction is held. An arrow that is still down when the explanation closes therefore doesn't
  // move the view. The branch also keeps a zero direction from Unit.
  if (isExplained || direction == Vec2{}) _keysArePans = !isExplained;
  else if (_keysArePans) Pan(Unit(direction) * (panSpeed * world().clock().delta));
}

// --- measures ---------------------------------------------------------------------------------------------------

Vec2 CameraController::WorldOf(Position tile) const { return boardRenderer->grid().GridToWorld(tile).Flat(); }
Vec2 CameraController::HalfDiagonal() const {
  // Zero without a board, so measures that add it still work.
  return boardRenderer ? boardRenderer->grid().GetTileDiamondSize() / 2 : Vec2{};
}

}  // namespace match
