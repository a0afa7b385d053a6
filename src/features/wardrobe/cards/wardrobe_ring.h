/*
 * Keeps the cards under fixed indices and derives each one's place from its distance to _center,
 * so a turn changes one number and not the array. The owner adds the cards before calling Arrive,
 * then calls Frame regularly. Arrive and TurnTo share _spin, so a new movement replaces the one
 * under way.
 */
#pragma once
// Where the four cards stand, how they arrive and how they turn.

#include "features/wardrobe/cards/wardrobe_views.h"

namespace features {

class WardrobeRing {
 public:
  static constexpr int Count = 4;
  static constexpr float MobileMinCardScale = 0.7f;
  // The order counts onwards from the centre: with centre 3, index 0 gives (0 - 3 + 4) % 4 = 1,
  // Right.
  enum class Place { Front, Right, Back, Left };
  struct Pose {
    Vec2 pos;
    float yaw = 0, scale = 1, shade = 0, alpha = 1;
  };

  explicit WardrobeRing(WardrobeView& view);

  void Add(int index, WardrobeCardView& card);
  int Center() const { return _center; }
  void Arrive(int center);
  void TurnTo(int center);
  void Stop() { _spin.Stop(); }
  void Frame();

 private:
  struct Side {
    float x, scale;
  };
  struct Mote {
    Ref<Graphic> graphic;
    float phase;
  };
  Place PlaceOf(int index) const { return static_cast<Place>((index - _center + Count) % Count); }
  // Card 0 stands for all; without it the height of 0 makes CardFit return 1.
  Vec2 CardSize() const { return _cards[0] ? _cards[0]->transform().Size() : Vec2{680, 0}; }
  float CardFit() const;
  float ArrowInset() const;
  Side SideLayout() const;
  Pose TargetPose(int index) const;
  void ApplyPose(int index, const Pose& pose);
  void NarrowCard(WardrobeCardView& card) const;
  void SortCards();
  Sequence IntroRoutine();
  void FlyIn(float time);
  Sequence SpinRoutine();
  void DriftDust();

  WardrobeView& _view;
  std::array<Ref<WardrobeCardView>, Count> _cards;
  std::array<Pose, Count> _poses;
  std::vector<Mote> _dust;
  int _center = 0, _dir = 1;
  float _floorAngle = 0, _floorTarget = 0;
  engine::SequenceHandle _spin;
};

}  // namespace features
