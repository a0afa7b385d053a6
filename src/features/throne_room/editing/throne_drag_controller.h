#pragma once
// Carries a champion over the player's own room by the scruff: from a slot, from the floor or from the picker, onto a
// slot or onto the floor.

#include "engine/graphics/camera.h"
#include "engine/ui/pointer_event.h"
#include "features/common.h"
#include "features/owned/throne_loadout.h"

namespace features {

class ThroneRoomController;
class ThroneStage;
class ThroneWalkerGrab;

class ThroneDragController : public Component {
 public:
  using Event = engine::PointerEvent;

  float shadowWorldWidth = 0.6f, holdLift = 0.45f;
  FIELDS(ThroneDragController, shadowWorldWidth, holdLift)

  static ThroneDragController* Current();  // none outside the player's own room
  void Init(ThroneRoomController& room);
  bool IsDragging() const { return _active; }

  void BeginFromSlot(int slot, const Event& event);
  void BeginFromWalker(ThroneWalkerGrab& walker, const Event& event);
  void BeginFromPanel(const ThroneGuest& guest, const Event& event) { Begin(guest, -1, nullptr, event); }
  void Drag(const Event& event);
  void End(const Event& event);
  void Cancel();

  void Frame() override;

 private:
  struct Fall {
    ThroneGuest who;
    Vec2 floor;
    float height = 0;
  };

  ThroneStage& Stage() const;
  Object* PreviewOn(int slot) const;
  Vec2 PlaceOf(int slot) const;
  bool IsFromSlot() const { return _fromSlot >= 0; }

  void Begin(const ThroneGuest& guest, int slot, ThroneWalkerGrab* walker, const Event& event);
  void Lift();
  void CastShadow();
  void ShowTarget();
  void ClearTarget();
  Fall Drop();
  void CleanUp();

  Ref<ThroneRoomController> _room;
  Ref<engine::Camera> _cam;
  bool _active = false;
  int _pointer = 0;  // another finger neither moves nor drops him
  ThroneGuest _guest;
  int _fromSlot = -1;
  Ref<ThroneWalkerGrab> _hiddenWalker;
  Ref<Object> _pivot, _held, _shadowRoot;  // the first is at his head
  Vec2 _grabOffset, _floor;
  float _heldHeight = 0, _clock = 0;
  int _target = -1, _auraSlot = -1;
  bool _removing = false, _overPanel = false;
};

}  // namespace features
