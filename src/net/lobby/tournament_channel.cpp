/*
 * Sends the player's tournament requests and hands what the server says of tournaments to
 * `TournamentHooks`, mostly as unparsed JSON. Registrations without a password are the only
 * requests kept until they are answered; the others are sent once. Requests that lack an id they
 * need are dropped in silence.
 */
#include "net/lobby/tournament_channel.h"

#include "core/model/action.h"
#include "core/model/turn_result.h"
#include "net/connection/connection.h"
#include "net/connection/dispatcher.h"
#include "net/wire/match_records.h"

namespace net {

// Registering and withdrawing count as the same request if the tournament is the same, whatever
// `isRegistered` says. The handlers keep a reference to `tournaments`, which must live as long as
// they can be called.
TournamentChannel::TournamentChannel(const Sender& sender, Dispatcher& dispatcher, TournamentHooks& tournaments)
    : _server(sender.server),
      _registrations(sender,
                     {.send = [this](const Registration& one) { Send(one); },
                      .isSame = [](auto& one, auto& other) { return one.tournamentId == other.tournamentId; }}) {
  dispatcher.OnTree(
      {"tournamentList", "tournamentDetail", "tournamentRegistration", "tournamentLobbyState", "tournamentLobbyError",
       "tournamentMatchReady", "tournamentMatchResult", "tournamentStarted", "tournamentFinished", "casterActions"},
      [this, &tournaments](const std::string& type, const base::Json& message) {
        // The pending request is settled before the hooks hear of it. If they asked for a new
        // registration while handling the message, this answer would otherwise settle that one
        // too.
        if (type == "tournamentRegistration")
          _registrations.TakeAnswer([&](auto& one) { return one.tournamentId == message["tournamentId"].Text(); });
        tournaments.HandleMessage(type, message);
      });
  dispatcher.On<CastBacklogTurn>([&tournaments](const CastBacklogTurn& turn) {
    tournaments.OnCastBacklogTurn(turn.gameId, turn.turnNumber, turn.turnResult, turn.castActions);
  });
}

void TournamentChannel::GetTournaments() { _server.SendMessage("getTournaments"); }

void TournamentChannel::GetTournament(const std::string& tournamentId) {
  if (!tournamentId.empty()) _server.SendMessage("getTournament", {{"tournamentId", tournamentId}});
}

void TournamentChannel::SetTournamentRegistration(const std::string& tournamentId, bool isRegistered,
                                                  const Text& password) {
  if (tournamentId.empty()) return;
  Registration one{.tournamentId = tournamentId, .isRegistered = isRegistered};
  // A missing password and an empty one are treated alike: both go through the queue.
  if (OrEmpty(password).empty()) _registrations.Send(one);
  else Send(one, password);  // secrets aren't kept; its window tells when no answer comes
}

// Serves both ways: the queue calls it without a password, and `SetTournamentRegistration` calls
// it directly with one.
void TournamentChannel::Send(const Registration& one, const Text& password) {
  _server.SendMessage(
      "tournamentRegistration",
      {{"tournamentId", one.tournamentId}, {"register", one.isRegistered}, {"password", UnlessEmpty(password)}});
}

// Both ids are needed, while `op` is passed on as it is, without a check against the known ones.
void TournamentChannel::TournamentLobby(const std::string& tournamentId, const std::string& matchId, const Text& op) {
  if (tournamentId.empty() || matchId.empty()) return;
  _server.SendMessage("tournamentLobby", {{"tournamentId", tournamentId}, {"matchId", matchId}, {"op", op}});
}

void TournamentChannel::SpectateTournamentGame(const std::string& gameId) {
  if (!gameId.empty()) _server.SendMessage("spectateGame", {{"gameId", gameId}});
}

}  // namespace net
