#pragma once
// Frames a board, lets the player pan and zoom, and stays near the map. While a turn is planned it keeps still: the
// tile that the player is about to click stays under the pointer.

#include "match/board/ground/camera_limits.h"
#include "match/board/planning_input.h"

namespace engine {
struct Camera;
}

namespace match {

class BoardRenderer;
class CameraAdaptateurSpriteWorld;
class MapManager;
class MatchInfo;
struct TouchGestureDetector;

class CameraController : public Component {
 public:
  float smoothTime = 0.3f;
  float minOrthoSize = 3;
  base::Rect clearPart{0.13f, 0.17f, 0.74f, 0.68f};  // of the screen, between clock, names and panels
  Vec2 viewOffset;                   // from the middle of the board: phones have more panels below it than above
  float nearest = 1;                 // how many times nearer than usual the view may begin at a small board
  float maxZoomOutMultiplier = 1.5f; // of the default size
  float scrollZoomSpeed = 1;
  float touchZoomSpeedMultiplier = 0.67f;
  float panSpeed = 10;               // by keys, units a second
  float touchPanSpeedMultiplier = 0.8f;
  // Those that are not set are looked for in the world.
  Ref<PlanningInput> playerInputController;
  Ref<BoardRenderer> boardRenderer;
  Ref<MapManager> mapManager;
  Ref<TouchGestureDetector> gestureDetector;
  Ref<CameraAdaptateurSpriteWorld> spriteAdapter;
  static std::span<const base::Field> DescribedFields();

  bool HoldViewOnMapReload = false;
  bool IncludeHolesInBounds = false;

  void Created() override;
  void Started() override;
  void Enabled() override;
  void Frame() override;

  void ResetToDefault();
  void RecomputeBounds();  // and frame the board anew
  // A closer look at the whole board: its size times `margin`, its middle raised by `lift`.
  void SetLessonFraming(bool on, float margin = 1.6f, float lift = 0);
  // The whole board in the part of the screen that panels leave free, in fractions of it. None: as usual again. It
  // begins so near that a tile is as wide as that part of the screen's height.
  void FrameWithin(std::optional<base::Rect> freePart, float leastTile = 0);

  // A card covers the screen from its left edge up to there, a part of its width: the board stands beside it. What lies
  // above both has come down by a part of the screen's height.
  void StandBeside(float cardEdge, float lowered = 0);

  const CameraView& Target() const { return _target; }
  const CameraView& DefaultView() const { return _default; }
  CameraView RestingView() const;  // where that comes to rest, near the map
  static bool AutoFrameOnSelection();  // planning may bring the usual view back; on phones the player alone moves it

 private:
  void Listen();
  void OnMapSwapped();
  void OnInputStateChanged(InputState state, const Pawn* pawn, const core::Spell* spell);

  void ComputeMapBounds();
  void ComputeDefaultView();
  float UsualSize() const;
  std::optional<float> LessonSize() const;
  CameraView ViewWithin(const base::Rect& freePart, float leastTile = 0) const;
  CameraView ViewBesideCard(CameraView usual) const;
  void FollowScreen();
  void ClampTarget();

  bool Shows(Position tile, int reach) const;  // clear of the panels
  Vec2 ComputeOffsetCenter(Vec2 focus, float size) const;

  void TakeManualInput();
  void TakeTouch(const TouchGestureDetector& gestures);
  void TakeWheel();
  void TakeDrag();
  void TakeKeys();
  void Pan(Vec2 by);
  float ZoomedBy(float change) const;

  Vec2 WorldOf(Position tile) const;
  Vec2 HalfDiagonal() const;

  Ref<engine::Camera> _camera;
  CameraView _target, _default;
  CameraLimits _limits;
  bool _isReady = false;
  bool _isAutoFollowing = true;  // until the player moves the view
  bool _keysArePans = true;  // until they are let go
  Vec2 _wheelTarget;  // the selected pawn, else the middle of the board: the wheel zooms towards it
  std::optional<Vec2> _dragged;  // the point that the mouse holds
  std::optional<float> _lessonMargin;
  float _lessonLift = 0;
  std::optional<base::Rect> _freePart;
  float _cardEdge = 0, _lowered = 0;
  Vec2 _speed;
  float _zoomSpeed = 0;
};

}  // namespace match
