/*
 * Hands out start tiles in the order of the pawns: the first king takes the king's tile, a further
 * king queues for pawn tiles.
 */
#include "content/maps/spawns.h"

namespace content {

void PositionPawnsAtSpawns(std::vector<core::Pawn>& pawns, int team, const MapData& map) {
  std::vector<core::Position> free = map.GetPawnSpawnPositions(team);
  auto next = free.begin();
  bool hasKing = false;
  for (core::Pawn& pawn : pawns) {
    if (pawn.IsKing && !std::exchange(hasKing, true)) pawn.Position = map.GetKingSpawnPosition(team);
    else if (next != free.end()) pawn.Position = *next++;
  }
}

}  // namespace content
