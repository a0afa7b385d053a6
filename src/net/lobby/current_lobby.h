#pragma once

#include "net/wire/lobby_records.h"

namespace net {

// The player is in a lobby while there is an id, whatever is known of its state.
struct CurrentLobby {
  std::string id;
  std::optional<LobbyState> state;  // as last heard

  void Enter(const LobbyState& lobby) {
    id = lobby.lobbyId;
    state = lobby;
  }
  void Leave() { *this = {}; }
};

}  // namespace net
