#pragma once
// What an opponent looks at before it tries a plan, beside the rules themselves.

#include "core/model/action.h"
#include "core/model/game_state.h"

namespace core {

// Spells for allies follow them to where the plan moves them.
void FollowAllyMoves(const GameState& state, PlayerActions& plan);

// Whether two of the player's pawns would end on one tile.
bool HasAlliedCollisions(const GameState& state, const PlayerActions& plan);

// Whether the moves can be made one after another without stepping onto a tile that is still taken.
bool IsQueueable(const GameState& state, const PlayerActions& plan);

// All of it, and the rules. Spells for allies are aimed anew first.
bool IsPlayable(const GameState& state, PlayerActions& plan);

}  // namespace core
