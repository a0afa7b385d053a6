#pragma once
// A place of the room that answers the pointer: a click opens its editor, and a slot's champion can be carried off.

#include "engine/ui/pointer_event.h"
#include "features/common.h"

namespace features {

class ThroneDragController;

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
