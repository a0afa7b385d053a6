#pragma once
// Replies of the human that no list of options holds: stepping out of spells that are about to land, and the king
// running away.

#include "core/model/action.h"
#include "core/model/game_state.h"
#include "core/model/tile_set.h"

namespace core {

// The tiles that the player's delayed spells will strike next turn.
TileSet DelayedImpactZoneNextTurn(const GameState& state, base::Name casterPlayerId);

// Nobody acts but those who can leave the zone of the casting player's spells, at most so many of them.
PlayerActions BuildDelayedSpellDodge(const GameState& state, base::Name casterPlayerId, base::Name playerId,
                                     int maxActions);

// Plans of one move each, the one that brings the king furthest from the chasing player's champions first.
std::vector<PlayerActions> BuildKingFleeOptions(const GameState& state, base::Name playerId, base::Name chaserId,
                                                int count, bool jumpsToBombMarks);

}  // namespace core
