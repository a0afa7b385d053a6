#include "net/lobby/tournament_channel.h"

#include "core/model/action.h"
#include "core/model/turn_result.h"
#include "net/connection/dispatcher.h"

namespace net {

TournamentChannel::TournamentChannel(Connection& server, Dispatcher& dispatcher, TournamentHooks& tournaments)
    : _server(server) {
  dispatcher.On(
      {"tournamentList", "tournamentDetail", "tournamentRegistration", "tournamentLobbyState", "tournamentLobbyError",
       "tournamentMatchReady", "tournamentMatchResult", "tournamentStarted", "tournamentFinished", "casterActions"},
      [&tournaments](const ServerMessage& message) { tournaments.HandleMessage(*message.type, message.rawJson); });
  dispatcher.On("castBacklogTurn", [&tournaments](const ServerMessage& message) {
    tournaments.OnCastBacklogTurn(OrEmpty(message.gameId), message.turnNumber, message.turnResult,
                                  OrEmpty(message.castActions));
  });
}

void TournamentChannel::GetTournaments() {
  _server.SendMessage("getTournaments");
}

void TournamentChannel::GetTournament(const std::string& tournamentId) {
  if (!tournamentId.empty()) _server.SendMessage("getTournament", {{"tournamentId", tournamentId}});
}

void TournamentChannel::SetTournamentRegistration(const std::string& tournamentId, bool isRegistered,
                                                  const Text& password) {
  if (tournamentId.empty()) return;
  _server.SendMessage(
      "tournamentRegistration",
      {{"tournamentId", tournamentId}, {"register", isRegistered}, {"password", UnlessEmpty(password)}});
}

void TournamentChannel::TournamentLobby(const std::string& tournamentId, const std::string& matchId, const Text& op) {
  if (tournamentId.empty() || matchId.empty()) return;
  _server.SendMessage("tournamentLobby", {{"tournamentId", tournamentId}, {"matchId", matchId}, {"op", op}});
}

void TournamentChannel::SpectateTournamentGame(const std::string& gameId) {
  if (!gameId.empty()) _server.SendMessage("spectateGame", {{"gameId", gameId}});
}

}  // namespace net
