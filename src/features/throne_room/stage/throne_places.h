#pragma once
// The places of the room: what they wear, and how they answer the pointer.

#include "engine/graphics/sprite_renderer.h"
#include "engine/ui/pointer_event.h"
#include "features/common.h"
#include "features/owned/throne_loadout.h"

namespace features {

class ThroneDragController;

// What a slot of the player's own room wears: a ring, the silhouette of somebody who could stand there, and the ghost
// of the one who is pointed at in the picker.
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

// A place of the room that answers the pointer: a click opens its editor, and a slot's champion can be carried off.
struct ThroneRoomClickable : Component, engine::ClickHandler, engine::HoverHandler, engine::DragHandler {
  enum class Kind { King, Boat, Ridoz, ChampionSlot };
  using Event = engine::PointerEvent;

  Kind kind = Kind::King;
  int slotIndex = 0;
  FIELDS(ThroneRoomClickable, kind, slotIndex)

  bool IsSlot() const { return kind == Kind::ChampionSlot; }
  void SetCosmeticHover(bool on);

  void PointerClick(Event&) override;
  void PointerEnter(Event&) override { Hover(true); }
  void PointerExit(Event&) override { Hover(false); }
  void BeginDrag(Event& event) override;
  void Drag(Event& event) override;
  void EndDrag(Event& event) override;
  void Disabled() override { SetCosmeticHover(false); }

 private:
  void Hover(bool on);
  ThroneDragController* Carrier() const;
};
ENUM(ThroneRoomClickable::Kind, King, Boat, Ridoz, ChampionSlot)

}  // namespace features
