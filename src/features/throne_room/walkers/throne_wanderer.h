#pragma once
// A champion who strolls about a zone of the floor: a diagonal leg, a pause, another leg. He can be picked up, and
// bounces when he is let go.

#include "engine/ui/pointer_event.h"
#include "features/throne_room/stage/throne_figures.h"

namespace features {

class ChampionWalkableZone;

// The hand's hold on him.
class ThroneWalkerGrab : public Component, public engine::DragHandler {
 public:
  ThroneGuest guest;

  bool Hidden() const { return _isHidden; }
  void SetHidden(bool hidden);  // while a copy of him is carried

  void BeginDrag(engine::PointerEvent& event) override;
  void Drag(engine::PointerEvent& event) override;
  void EndDrag(engine::PointerEvent& event) override;

 private:
  bool _isHidden = false;
};

class ThroneWanderer : public Component {
 public:
  using Facing = core::FacingDirection;
  static Facing FacingFromDelta(Vec2 delta, Facing fallback);

  void Init(const ThroneGuest& guest, Ref<match::PawnNameLabel> nameLabel);
  const std::string& Key() const { return _key; }
  bool IsLanding() const { return _isLanding; }

  void Walk();                // in the zone that is his parent
  void Land(float height);    // from so high, in his own units; then he walks on
  void SetOrder(int order, int floorOrder);

 private:
  struct Shadow {
    Ref<Object> object;
    base::Vec3 place, scale;
  };

  ChampionWalkableZone& Zone() const;
  Vec2 Place() const { return transform().LocalPosition().Flat(); }
  void SetVisual(Facing facing);
  void SetStriding(bool isStriding);
  Sequence WanderRoutine();
  Sequence WalkTo(Vec2 target);
  Sequence Rest();
  Sequence LandRoutine(float height);
  Sequence Bounce(float height, float squash);
  void Pose(float height, float squash);

  Ref<ThroneWalkerGrab> _grab;
  std::string _key;
  Ref<Object> _visual;
  std::vector<Ref<Graphic>> _renderers;
  std::vector<Shadow> _shadows;
  Ref<match::PawnNameLabel> _nameLabel;
  Facing _facing = Facing::East;
  float _dropHeight = 0;
  bool _isLanding = false;
  engine::SequenceHandle _routine;
};

}  // namespace features
