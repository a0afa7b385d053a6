#pragma once

#include "net/hooks.h"

namespace net {

class Connection;
class TournamentChannel;

// The server forgets who waits in a tournament's lobby when the connection breaks.
class TournamentRejoin {
 public:
  TournamentRejoin(Connection& server, const TournamentHooks& tournaments, TournamentChannel& channel)
      : _server(server), _tournaments(tournaments), _channel(channel) {}

  void RejoinTournamentLobbyIfNeeded();  // as soon as there is a connection
  void Update();                         // once a frame

 private:
  Connection& _server;
  const TournamentHooks& _tournaments;
  TournamentChannel& _channel;
  std::optional<TournamentHooks::Lobby> _lobby;
  double _deadline = 0;
};

}  // namespace net
