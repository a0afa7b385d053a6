#pragma once

#include "content/maps/map_data.h"
#include "core/model/pawn.h"

namespace content {

// Brings a team onto the map's start tiles. Who finds none stays where it is.
void PositionPawnsAtSpawns(std::vector<core::Pawn>& pawns, int team, const MapData& map);

}  // namespace content
