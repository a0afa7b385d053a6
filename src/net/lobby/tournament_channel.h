#pragma once
// What the tournament client asks; it reads the answers itself.

#include "net/connection/connection.h"
#include "net/hooks.h"

namespace net {

class TournamentChannel {
 public:
  TournamentChannel(Connection& server, Dispatcher& dispatcher, TournamentHooks& tournaments);

  void GetTournaments();
  void GetTournament(const std::string& tournamentId);
  void SetTournamentRegistration(const std::string& tournamentId, bool isRegistered, const Text& password = {});
  // `op`: "join", "leave", "ready", "unready", "info" or "ping".
  void TournamentLobby(const std::string& tournamentId, const std::string& matchId, const Text& op);
  void SpectateTournamentGame(const std::string& gameId);

 private:
  Connection& _server;
};

}  // namespace net
