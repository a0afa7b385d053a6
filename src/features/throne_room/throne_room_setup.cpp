#include "features/features_setup.h"

#include "features/throne_room/editing/throne_drag_controller.h"
#include "features/throne_room/editing/throne_room_hud.h"
#include "features/throne_room/new_throne_item_tracker.h"
#include "features/throne_room/stage/throne_room_clickable.h"
#include "features/throne_room/stage/throne_stage.h"
#include "features/throne_room/throne_room_controller.h"
#include "features/throne_room/throne_visit_card.h"
#include "menu/shell/destinations.h"
#include "menu/shell/menu_slots.h"

namespace features {
namespace {

struct NewsForWardrobe : NewThroneItems {
  bool IsNew(CosmeticType type, const std::string& id) override { return NewThroneItemTracker::IsNew(type, id); }
  int Count(CosmeticType type) override { return NewThroneItemTracker::Count(type); }
  void MarkSeen(CosmeticType type) override { NewThroneItemTracker::MarkSeen(type); }
};

bool EnterOwnRoom() {
  ThroneRoomController* room = ThroneRoomController::FindInScene();
  if (room) room->EnterThroneRoom();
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

  static NewsForWardrobe news;
  NewThroneItems::Current = &news;
}

void TrackNewThroneItems() { NewThroneItemTracker::Instance(); }

}  // namespace features
