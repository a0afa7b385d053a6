#pragma once
// Where the player is, apart from a match of his own: in a lobby, waiting for a tournament's match, or among those who
// watch one. A break may have put him out there, and a server that began anew has forgotten it all. So after each break
// the client says it again, as it once got there, and is told how things stand today or that it is over.

#include "base/event.h"

namespace net {

class AccountChannel;
class Connection;
class CurrentGame;
struct CurrentLobby;
class LobbyChannel;
class MatchChannel;
class Ownership;
class PlayerProfile;
class Reconnection;
class SpectatorChannel;
class TournamentChannel;
class TournamentHooks;

class Standing {
 public:
  struct Parts {
    Connection& server;
    const TournamentHooks& tournaments;
    const Reconnection& reconnection;  // takes the player back into his own match, which comes first
    const CurrentGame& game;
    const CurrentLobby& inLobby;
    const PlayerProfile& profile;
    AccountChannel& accounts;
    Ownership& ownership;
    MatchChannel& match;
    LobbyChannel& lobbies;
    SpectatorChannel& stands;
    TournamentChannel& cups;
  };
  explicit Standing(const Parts& parts);

  void Update();  // once a frame

 private:
  void CountBelongings() const;

  const Parts _parts;
  bool _isToBeTold = false;
  base::Connection _connected;
};

}  // namespace net
