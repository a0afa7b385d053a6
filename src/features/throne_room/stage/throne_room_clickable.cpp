/*
 * Turns pointer events on a place of the room into calls on the player's own ThroneRoomController
 * or on the current drag controller. A click goes by kind, a hover reaches the slot's aura or the
 * cosmetic's skeleton, and drags pass through Carrier, which is null for anything but a champion
 * slot.
 */
#include "features/throne_room/stage/throne_room_clickable.h"

#include "features/throne_room/editing/throne_drag_controller.h"
#include "features/throne_room/throne_room_controller.h"
#include "ui/rig/hover_animations.h"
#include "ui/sound/sound_manager.h"

namespace features {

void ThroneRoomClickable::PointerClick(Event&) {
  ThroneRoomController* room = ThroneRoomController::Own();
  // Own gives null during a visit, so a visited room neither opens an editor nor plays the click.
  if (!room) return;
  ui::SoundManager::Sfx(&ui::Sounds::uiClick);
  switch (kind) {
    case Kind::King: return room->OpenCosmetic(CosmeticType::KingSkin);
    case Kind::Boat: return room->OpenCosmetic(CosmeticType::Boat);
    case Kind::Ridoz: return room->OpenCosmetic(CosmeticType::Ridoz);
    case Kind::ChampionSlot: return room->OpenChampionSlot(slotIndex);
  }
}

void ThroneRoomClickable::Hover(bool on) {
  if (ThroneRoomController* room = ThroneRoomController::Own(); room && IsSlot()) room->SetSlotHover(slotIndex, on);
  SetCosmeticHover(on);
}

void ThroneRoomClickable::SetCosmeticHover(bool on) {
  if (kind == Kind::Boat || kind == Kind::Ridoz) ui::SkeletonHover::SetHover(*this, on);
}

ThroneDragController* ThroneRoomClickable::Carrier() const {
  return IsSlot() ? ThroneDragController::Current() : nullptr;
}

void ThroneRoomClickable::BeginDrag(Event& event) {
  if (!Carrier()) return;
  // The aura goes first, because the room ignores hover changes once IsDragging holds.
  Hover(false);
  Carrier()->BeginFromSlot(slotIndex, event);
}

void ThroneRoomClickable::Drag(Event& event) {
  if (Carrier()) Carrier()->Drag(event);
}

void ThroneRoomClickable::EndDrag(Event& event) {
  if (Carrier()) Carrier()->End(event);
}

}  // namespace features
