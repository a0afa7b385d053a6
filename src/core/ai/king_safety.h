#pragma once
// How safe a king stands.

#include "core/model/game_state.h"

namespace core {

float KingRoomScore(const GameState& state, const Pawn& king);  // free tiles around it, and distance to its enemies
float PullThreatScore(const GameState& state, const Pawn& king);  // below 0 when hooks can reach it
bool KingInEnemyReachNextTurn(const GameState& state, const Pawn& king);

}  // namespace core
