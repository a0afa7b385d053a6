#include "net/liveness/standing.h"

#include "net/connection/connection.h"
#include "net/hooks.h"
#include "net/liveness/reconnection.h"
#include "net/lobby/lobby_channel.h"
#include "net/lobby/tournament_channel.h"
#include "net/match/current_game.h"
#include "net/match/spectator_channel.h"

namespace net {

Standing::Standing(const Parts& parts) : _parts(parts) {
  _connected = _parts.server.OnConnected.Connect([this] { _isToBeTold = true; });
}

void Standing::Update() {
  if (!_isToBeTold || !_parts.server.IsConnected() || _parts.reconnection.IsRunning()) return;
  _isToBeTold = false;
  RejoinTournamentLobbyIfNeeded();
  if (_parts.game.IsWatched()) _parts.stands.WatchAgain();
  if (!_parts.inLobby.id.empty()) _parts.lobbies.LobbyMarkPresent();
}

void Standing::RejoinTournamentLobbyIfNeeded() {
  if (auto lobby = _parts.tournaments.WaitingLobby())
    _parts.cups.TournamentLobby(lobby->tournamentId, lobby->matchId, "join");
}

}  // namespace net
