#pragma once
// What the tournament client asks; it reads the answers itself.

#include "net/connection/until_answered.h"

namespace net {

class TournamentChannel {
 public:
  TournamentChannel(const Sender& sender, Dispatcher& dispatcher, TournamentHooks& tournaments);

  void GetTournaments();
  void GetTournament(const std::string& tournamentId);
  void SetTournamentRegistration(const std::string& tournamentId, bool isRegistered, const Text& password = {});
  // `op`: "join", "leave", "ready", "unready", "info" or "ping".
  void TournamentLobby(const std::string& tournamentId, const std::string& matchId, const Text& op);
  void SpectateTournamentGame(const std::string& gameId);

 private:
  struct Registration {  // or its end
    std::string userId, tournamentId;
    bool isRegistered = false;
    FIELDS(Registration, userId, tournamentId, isRegistered)
  };

  void Send(const Registration& one, const Text& password = {});

  Connection& _server;
  UntilAnswered<Registration> _registrations;
};

}  // namespace net
