#pragma once
// A champion that walks freely over the map, in the figure of the way it faces.

#include <deque>

#include "content/pawns/pawn_so.h"
#include "features/common.h"
#include "match/board/parts/pawn_view.h"

namespace features {

class SmallGamePathfinder;

class SmallGameCharacter : public Component {
 public:
  float moveSpeed = 4;  // world units a second
  float arriveDistance = 0.05f;
  std::vector<std::string> moveAnimationPrefixes{"course", "run", "walk"};
  std::int32_t baseSortingOrder = 1030;
  float sortingOrderPerUnit = 10;
  FIELDS(SmallGameCharacter, moveSpeed, arriveDistance, moveAnimationPrefixes, baseSortingOrder, sortingOrderPerUnit)

  void Setup(const content::PawnSO* pawnSO, base::Name skinId, core::EvolutionLevel level);
  void Frame() override;

  const content::PawnSO* PawnSO() const { return _pawnSO; }
  core::FacingDirection Facing() const { return _facing; }
  Vec2 Place() const { return transform().Position().Flat(); }
  bool IsMoving() const { return !_waypoints.empty(); }
  std::optional<Vec2> Destination() const { return IsMoving() ? std::optional(_waypoints.front()) : std::nullopt; }
  bool IsRooted() const { return _rootTimer > 0; }

  void MoveTo(Vec2 worldPos) { _waypoints = {worldPos}; }
  void MoveAlongPath(std::span<const Vec2> waypoints) { _waypoints.assign(waypoints.begin(), waypoints.end()); }
  // Along a path, or straight where there is no map. Gives the walk's end; where no way leads, nothing changes.
  std::optional<Vec2> WalkTo(Vec2 worldPos, const SmallGamePathfinder* pathfinder);
  void Stop() { _waypoints.clear(); }
  void RootFor(float seconds);  // orders given meanwhile are walked afterwards
  void FaceTowards(Vec2 worldPos);
  static core::FacingDirection DirectionFromDelta(Vec2 delta);

 private:
  bool Walk(float seconds);  // whether it is still on its way
  void Face(core::FacingDirection facing);
  void RebuildVisual();
  void PlayLocomotionAnimation();
  std::string FindMoveAnimation() const;
  std::string FindIdleAnimation() const;
  std::string FirstKnownOf(std::span<const std::string> animations) const;
  void UpdateSortingOrder();

  const content::PawnSO* _pawnSO = nullptr;
  base::Name _skinId;
  core::EvolutionLevel _level = core::EvolutionLevel::Bronze;
  Ref<Object> _visual;
  Ref<engine::SkeletonGraphic> _rig;
  Ref<match::PawnView> _pawnView;
  core::FacingDirection _facing = core::FacingDirection::South;
  bool _wasMoving = false;
  std::deque<Vec2> _waypoints;  // the first is walked to now
  float _rootTimer = 0;
};

}  // namespace features
