#pragma once
// Settles a match of two players whose kings fell in the same turn.

#include "core/model/turn_result.h"

namespace core {

struct DrawTiebreak {
  // Turns a drawn result into a won one and tells how; changes nothing when there is no such draw.
  static std::optional<TiebreakInfo> Apply(TurnResult& result, base::Name fallbackWinnerId);
  static TiebreakInfo Decide(const GameState& state, const TurnEvents& events, base::Name a, base::Name b,
                             base::Name fallbackWinnerId);
};

}  // namespace core
