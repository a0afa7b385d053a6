/*
 * Orders only fill or clear the list of waypoints; Frame does the walking, one step at a time, and
 * holds it back while the character is rooted. There is a separate figure for each facing, so a
 * turn destroys the old one and spawns another, whose skeleton and pawn view are then looked up
 * afresh. Nothing is shown until Setup has given it a pawn. The animation follows from whether the
 * last frame moved, and the sorting order from the place.
 */
#include "features/action_prototype/small_game_character.h"

#include "base/maths.h"
#include "base/text.h"
#include "content/device/art.h"
#include "engine/assets/template.h"
#include "features/action_prototype/small_game_grid.h"
#include "features/action_prototype/small_game_pathfinder.h"

namespace features {

using core::FacingDirection;

void SmallGameCharacter::Setup(const content::PawnSO* pawnSO, base::Name skinId, core::EvolutionLevel level) {
  _pawnSO = pawnSO;
  _skinId = skinId;
  _level = level;
  RebuildVisual();
}

// --- walking ----------------------------------------------------------------------------------------------------

std::optional<Vec2> SmallGameCharacter::WalkTo(Vec2 worldPos, const SmallGamePathfinder* pathfinder) {
  std::optional<SmallGamePathfinder::Path> path = pathfinder ? pathfinder->FindPath(Place(), worldPos) : std::nullopt;
  // An empty path means that no way leads there, and the present walk goes on. Having no path at
  // all, as without a pathfinder, means walking straight.
  if (path && path->empty()) return std::nullopt;
  path ? MoveAlongPath(*path) : MoveTo(worldPos);
  return _waypoints.back();
}

void SmallGameCharacter::RootFor(float seconds) {
  Stop();
  // The longer root wins: with 0.5 seconds left, a new one of 0.15 changes nothing.
  _rootTimer = std::max(_rootTimer, seconds);
}

void SmallGameCharacter::Frame() {
  bool isMoving = false;
  if (IsRooted()) _rootTimer -= engine::Time().delta;
  else if (IsMoving()) isMoving = Walk(engine::Time().delta);
  // The new state is stored before the call, because PlayLocomotionAnimation reads _wasMoving.
  if (std::exchange(_wasMoving, isMoving) != isMoving) PlayLocomotionAnimation();
  UpdateSortingOrder();
}

bool SmallGameCharacter::Walk(float seconds) {
  Vec2 way = _waypoints.front() - Place();
  float distance = way.Length(), step = moveSpeed * seconds;
  // A step that would reach or pass the waypoint lands on it instead: at speed 4 a frame of 0.05
  // seconds covers 0.2, so a waypoint 0.15 away is reached now. This also keeps a distance of 0
  // away from the division below.
  if (distance <= std::max(arriveDistance, step)) {
    PutOnGround(this, _waypoints.front());
    _waypoints.pop_front();
    // False at the last waypoint, so the idle animation starts in the frame of arrival.
    return IsMoving();
  }
  PutOnGround(this, Place() + way * (step / distance));
  Face(DirectionFromDelta(way));
  return true;
}

// --- facing -----------------------------------------------------------------------------------------------------

FacingDirection SmallGameCharacter::DirectionFromDelta(Vec2 delta) {
  // The longer axis decides, and a tie goes sideways: (1, 1) is East, (-1, 2) is North. A zero
  // delta would come out as East, which is why FaceTowards ignores places closer than 0.01.
  if (std::abs(delta.x) >= std::abs(delta.y)) return delta.x >= 0 ? FacingDirection::East : FacingDirection::West;
  return delta.y >= 0 ? FacingDirection::North : FacingDirection::South;
}

void SmallGameCharacter::FaceTowards(Vec2 worldPos) {
  if (Vec2 delta = worldPos - Place(); delta.Length() >= 0.01f) Face(DirectionFromDelta(delta));
}

void SmallGameCharacter::Face(FacingDirection facing) {
  if (std::exchange(_facing, facing) != facing) RebuildVisual();
}

// --- its figure -------------------------------------------------------------------------------------------------

void SmallGameCharacter::RebuildVisual() {
  engine::Destroy(_visual);
  if (!_pawnSO) return;
  const content::DirectionalPrefabs* figures = _pawnSO->GetDirectionalPrefabs(_level, _skinId);
  _visual = figures ? engine::Spawn(content::Load(figures->Get(_facing)), object()) : nullptr;
  if (_visual) {
    _visual->transform().SetLocalPosition(figures->offset);
    _pawnView = _visual->GetOrAdd<match::PawnView>();
  } else {
    // A missing figure becomes a magenta object whose name tells which pawn and facing had none.
    _visual = object().AddChild(base::Format("Missing_{0}_{1}", _pawnSO->pawnId, base::NameOf(_facing)));
    _visual->Add<engine::SpriteRenderer>().color = {1, 0, 1, 1};
  }
  _rig = _visual->InChildren<engine::SkeletonGraphic>(engine::Inactive::Include);
  PlayLocomotionAnimation();
  UpdateSortingOrder();
}

void SmallGameCharacter::PlayLocomotionAnimation() {
  if (!_rig || !_rig->State()) return;
  std::string wanted = _wasMoving ? FindMoveAnimation() : "";
  if (wanted.empty()) wanted = FindIdleAnimation();
  // An animation that is already playing is left alone, so that its loop does not jump back to the
  // start.
  if (!wanted.empty() && wanted != _rig->Animation()) engine::Play(_rig, wanted, true);
}

// The board's figures come last in both lists: they begin with "pawn_south_IDLE" and walk with "pawn_south_WALK".
std::string SmallGameCharacter::FindMoveAnimation() const {
  std::vector<std::string> names;
  for (const std::string& prefix : moveAnimationPrefixes)
    names.push_back(base::Format("{0}_{1}", prefix, base::NameOf(_facing)));
  // Without "IDLE" in the name, rfind finds nothing and substr keeps the whole of it; FirstKnownOf
  // then drops the result unless the skeleton has such an animation.
  names.push_back(_rig->animation.substr(0, _rig->animation.rfind("IDLE")) + "WALK");
  return FirstKnownOf(names);
}

std::string SmallGameCharacter::FindIdleAnimation() const {
  std::string names[] = {_pawnView ? _pawnView->idleAnimationName : "", base::Format("idle_{0}", base::NameOf(_facing)),
                         "idle", _rig->animation};
  return FirstKnownOf(names);
}

std::string SmallGameCharacter::FirstKnownOf(std::span<const std::string> animations) const {
  for (const std::string& name : animations)
    if (_rig->skeleton->Data()->FindAnimation(name)) return name;
  return "";
}

void SmallGameCharacter::UpdateSortingOrder() {
  // Figures lower on the map get a higher order: with the defaults, y = 2 gives 1010 and y = -1
  // gives 1040.
  if (_pawnView) _pawnView->SetSortingOrder(baseSortingOrder - base::Round(Place().y * sortingOrderPerUnit));
}

}  // namespace features
