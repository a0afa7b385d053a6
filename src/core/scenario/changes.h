#pragma once
// What a turn changed, in words: "E1 dies, C to 7,8, C +DuelBonus 1, player1 energy 12".

#include <functional>
#include <string>

#include "core/model/game_state.h"

namespace core {

using PawnNames = std::function<std::string(const Pawn&)>;
std::string DescribeChanges(const GameState& before, const GameState& after, const PawnNames& nameOf);

}  // namespace core
