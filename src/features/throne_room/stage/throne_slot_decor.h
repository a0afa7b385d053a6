#pragma once
// What a slot of the player's own room wears: a ring, the silhouette of somebody who could stand there, and the ghost
// of the one who is pointed at in the picker.

#include "engine/graphics/sprite_renderer.h"
#include "features/common.h"
#include "features/throne_room/editing/throne_loadout.h"

namespace features {

class ThroneSlotDecor : public Component {
 public:
  enum class RingState { Hidden, Empty, Selected, TargetPlace, TargetSwap };
  static constexpr Color Gold{1, 0.84f, 0.45f, 1}, Blue{0.42f, 0.74f, 1, 1};

  static ThroneSlotDecor& Create(Object& container, Object& slot, Ref<Sprite> ring, float ringWorldWidth);

  RingState Ring() const { return _state; }
  void SetRing(RingState state);
  void SetSilhouette(const std::string& pawnId);
  void SetGhost(const ThroneGuest& guest);

  void Frame() override;

 private:
  Object* SpawnPale(const ThroneGuest& guest, std::string_view name, int above);

  Ref<Object> _slot, _silhouette, _ghost;
  Ref<engine::SpriteRenderer> _ring;
  std::string _silhouetteKey, _ghostKey;
  RingState _state = RingState::Hidden;
  float _ringScale = 1, _clock = 0;
};

}  // namespace features
