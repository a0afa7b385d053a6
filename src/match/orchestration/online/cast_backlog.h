#pragma once
// The turns that a caster who came late has yet to see. They arrive before the match is on the board.

#include "core/model/turn_result.h"

namespace match {

struct CastBacklog {
  // Takes the place of all turns of other games, and of an earlier copy.
  static void Keep(base::Name gameId, int turn, core::TurnResult result);
  static bool Has(base::Name gameId);
  static std::vector<core::TurnResult> Take(base::Name gameId);  // in their order, in the server's frame
  static void Clear();
};

}  // namespace match
