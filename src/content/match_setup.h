#pragma once
// The state that a match on an authored board begins with.

#include <span>

#include "content/maps/map_data.h"
#include "core/model/game_state.h"

namespace content {

struct TeamSetup {
  base::Name playerId;
  base::Name playerName;
  base::Name kingSkinId;  // none: the default one, as with champions
  struct Champion {
    base::Name pawnId;
    base::Name skinId;
  };
  std::vector<Champion> champions;
};

// Matches without a server number the champions of a team ("player1_wakz_0"); servers name them alone ("ID_wakz").
enum class PawnIds { Numbered, Plain };

// Champions that the catalogue doesn't know are left out, with a line in the log.
core::GameState SetUpMatch(const MapData& map, std::span<const TeamSetup> teams, int energy, PawnIds ids,
                           core::GameMode mode = core::GameMode::Duel);

}  // namespace content
