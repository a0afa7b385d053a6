/*
 * Joins the tournament lobby the player waited in again, if there is a connection within 15
 * seconds.
 */
#include "net/liveness/tournament_rejoin.h"

#include "base/clock.h"
#include "net/connection/connection.h"
#include "net/lobby/tournament_channel.h"

namespace net {

void TournamentRejoin::RejoinTournamentLobbyIfNeeded() {
  _lobby = _tournaments.WaitingLobby();
  _deadline = base::Uptime() + 15;
}

void TournamentRejoin::Update() {
  if (!_lobby || (!_server.IsConnected() && base::Uptime() < _deadline)) return;
  auto lobby = std::exchange(_lobby, std::nullopt);
  // Asked again, because the wait may have ended while there was no connection.
  if (_server.IsConnected() && _tournaments.WaitingLobby())
    _channel.TournamentLobby(lobby->tournamentId, lobby->matchId, "join");
}

}  // namespace net
