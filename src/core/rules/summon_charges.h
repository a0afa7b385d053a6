#pragma once
// Summons running at the enemy king. Planning and opponents ask where they will stand.

#include <span>

#include "core/model/action.h"
#include "core/model/game_state.h"

namespace core {

struct SummonChargeMove {
  const Pawn* Summon = nullptr;  // of the state that was asked
  Position From, To;
  Tiles Path;
};

struct SummonChargeMoves {
  const Pawn* Target = nullptr;  // the pawn charged at, if any
  std::vector<SummonChargeMove> Moves;
};

SummonChargeMoves ComputeSummonChargeMoves(const GameState& state, std::span<const PlayerActions> plans,
                                           const Pawn& caster, const Spell& spell);

}  // namespace core
