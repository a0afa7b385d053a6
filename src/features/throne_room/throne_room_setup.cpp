/*
 * Registers the throne room's component types, adds its prefab to the menu's world slot and makes
 * the ThroneRoom destination open the player's own room.
 */
#include "features/features_setup.h"

#include "features/throne_room/editing/throne_drag_controller.h"
#include "features/throne_room/editing/throne_room_hud.h"
#include "features/throne_room/stage/throne_places.h"
#include "features/throne_room/stage/throne_stage.h"
#include "features/throne_room/throne_room_controller.h"
#include "features/throne_room/throne_visit.h"
#include "menu/shell/destinations.h"
#include "menu/shell/menu_slots.h"

namespace features {
namespace {

bool EnterOwnRoom() {
  ThroneRoomController* room = ThroneRoomController::FindInScene();
  if (room) room->EnterThroneRoom();
  // Tells whether a room was found, not whether it has just opened: EnterThroneRoom does nothing
  // if the own room is already on show.
  return room;
}

}  // namespace

void RegisterThroneRoom() {
  using engine::Register;
  Register<ChampionWalkableZone, ThroneDragController, ThroneRoomClickable, ThroneRoomController, ThroneStage,
           ThroneWalkZones>();
  Register<ThroneChampionCardView, ThroneRoomHudView, ThroneSlotPicker, ThroneVisitCard>();
  menu::MenuSlots::Add(menu::MenuSlot::World, "ThroneRoom/room");
  menu::Destinations::Fill(menu::Destination::ThroneRoom, {.open = &EnterOwnRoom});
}

}  // namespace features
