#pragma once
// The state that a duel begins with.

#include "core/model/game_state.h"
#include "server/players/user.h"

namespace server {

struct Rules;

struct Side {
  UserId playerId;
  Profile player;
  std::vector<std::string> champions;
};

// Pawns are called "ID_champion" and "ID_king". Energy tiles hold no orbs: the clients add those for their players.
core::GameState LineUp(const Rules& rules, const std::vector<Side>& sides);

}  // namespace server
