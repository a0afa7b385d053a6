/*
 * Registers the component types of the stands, the arena and the meadow with the engine, in one
 * call that takes no arguments.
 */
#include "match/crowds/crowds_setup.h"

#include "match/crowds/arena/arena_seat_panel_view.h"
#include "match/crowds/meadow/map_prairie_spectateur_manager.h"
#include "match/crowds/meadow/prairie_animal_choir.h"
#include "match/crowds/stands/ridoz_spectateur_manager.h"

namespace match {

void RegisterCrowds() {
  engine::Register<RidozSpectateurManager, SeatNameAboveHead, ArenaSeatPanelView>();
  engine::Register<MapPrairieSpectateurManager, PrairieAnimalChoir>();
}

}  // namespace match
