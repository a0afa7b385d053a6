/*
 * Turns the player's wishes about lobbies into messages to the server. Most requests do nothing
 * outside a lobby and change nothing locally; the outcome arrives later as a message that updates
 * the lobby and raises an event. Invitations and their replies take a longer way: they are handed
 * to an `UntilAnswered` queue, which calls back the matching private `Send` to put them on the
 * wire.
 */
#include "base/log.h"
#include "base/storage.h"
#include "base/text.h"
#include "net/lobby/lobby_channel.h"
#include "net/lobby/matchmaking_prefs.h"

namespace net {

// The lobby isn't entered here. Its id and state are set once `LobbyCreated` comes back with them.
void LobbyChannel::CreateLobby(const std::string& gameMode, int turnDurationSeconds, bool noTurnLimit, bool noBans,
                               int botDifficulty) {
  _server.SendMessage("createLobby", {{"gameMode", gameMode},
                                      {"turnDurationSeconds", turnDurationSeconds},
                                      {"noTurnLimit", noTurnLimit},
                                      {"noBans", noBans},
                                      {"botDifficulty", botDifficulty}});
}

void LobbyChannel::LeaveLobby() {
  base::LogInfo("[RematchDiag] LeaveLobby() called, _currentLobbyId=" + _lobby.id + ", localUser=" + _server.UserId());
  // Without a connection the player stays in the lobby as far as the client knows, and
  // `OnLobbyLeft` isn't raised.
  if (!_server.IsConnected()) return;
  // The lobby is left at once, without waiting for the server. Pending invitations go with it, or
  // they could still be sent for a lobby that the player is no longer in.
  _lobby.Leave();
  _invitations.ForgetAll();
  _server.SendMessage("leaveLobby");
  OnLobbyLeft.Raise();
}

void LobbyChannel::KickFromLobby(const std::string& targetUserId) {
  if (IsInLobby() && !targetUserId.empty()) _server.SendMessage("kickFromLobby", {{"targetUserId", targetUserId}});
}

void LobbyChannel::InviteToLobby(const Text& targetUserId) {
  if (IsInLobby()) Change({.target = targetUserId});
}

// Unlike an invitation, a cancellation may be sent outside a lobby; it only needs to know whom it
// concerns.
void LobbyChannel::CancelLobbyInvite(const std::string& targetUserId) {
  if (!targetUserId.empty()) Change({.target = targetUserId, .isCancelled = true});
}

// No answer to an earlier one is waited for: its end has none.
void LobbyChannel::Change(const Invitation& one) {
  // For each player only the latest wish counts. If "u7" is invited and then cancelled before an
  // answer, the invitation is dropped and just the cancellation is left to send.
  _invitations.Forget([&one](const Invitation& earlier) { return earlier.target == one.target; });
  _invitations.Send(one);
}

void LobbyChannel::Send(const Invitation& one) {
  _server.SendMessage(one.isCancelled ? "cancelLobbyInvite" : "inviteToLobby", {{"targetUserId", one.target}});
}

void LobbyChannel::RespondLobbyInvite(const Text& lobbyId, bool accept) {
  // The reply is stored before the invitation is forgotten: `lobbyId` may refer to the id inside
  // `LastInvite`, which the reset would destroy.
  _replies.Send({.lobbyId = lobbyId, .accept = accept});
  ForgetInvite();
}

void LobbyChannel::Send(const Reply& reply) {
  _server.SendMessage("respondLobbyInvite", {{"lobbyId", reply.lobbyId}, {"accept", reply.accept}});
}

void LobbyChannel::LobbyReady() {
  if (IsInLobby()) _server.SendMessage("lobbyReady");
}

void LobbyChannel::LobbyMarkPresent() {
  if (IsInLobby()) _server.SendMessage("lobbyPresent");
}

void LobbyChannel::ChangeGameMode(const Text& gameMode) {
  if (IsInLobby()) _server.SendMessage("changeGameMode", {{"gameMode", gameMode}});
}

void LobbyChannel::ChangeTurnDuration(int turnDurationSeconds, bool noTurnLimit, bool noBans, int botDifficulty) {
  if (!IsInLobby()) return;
  _server.SendMessage("changeTurnDuration", {{"turnDurationSeconds", turnDurationSeconds},
                                             {"noTurnLimit", noTurnLimit},
                                             {"noBans", noBans},
                                             {"botDifficulty", botDifficulty}});
}

// The lobby's id is taken from the current lobby, so a caller can't start another one by mistake.
void LobbyChannel::StartLobbyGame(const Text& gameMode) {
  if (IsInLobby()) _server.SendMessage("startLobbyGame", {{"lobbyId", _lobby.id}, {"gameMode", gameMode}});
}

void LobbyChannel::StartBotMatch() {
  if (IsInLobby()) _server.SendMessage("startBotMatch", {{"lobbyId", _lobby.id}});
}

void LobbyChannel::LobbySearch() {
  // Built once, so that the call and its refusal are logged with the same values.
  std::string where = base::Format("IsConnected={0}, _currentLobbyId='{1}'", _server.IsConnected(), _lobby.id);
  base::LogInfo("[NetworkManager] LobbySearch() called — " + where);
  if (!_server.IsConnected() || !IsInLobby())
    return base::LogWarning("[NetworkManager] LobbySearch() aborted — " + where);
  base::LogInfo("[NetworkManager] LobbySearch() sending {action: lobbySearch} to server");
  // The same message starts and stops the search, so nothing is noted here; `isSearching` is left
  // to the states that the server sends. A player who has never chosen allows bots, since the
  // setting's default is 1.
  _server.SendMessage("lobbySearch", {{"allowBot", MatchmakingPrefs::AllowBot(_settings)}});
}

// The choice about bots is read again at each tick, so a change made during the search reaches the
// server with the next one.
void LobbyChannel::LobbyMatchmakingTick(bool busy) {
  if (IsInLobby())
    _server.SendMessage("lobbyMatchmakingTick",
                        {{"activity", busy ? "busy" : "idle"}, {"allowBot", MatchmakingPrefs::AllowBot(_settings)}});
}

// Sent without asking whether the player is in a lobby, unlike the tick and the search.
void LobbyChannel::RespondMatchAcceptance(bool accept) {
  _server.SendMessage("respondMatchAcceptance", {{"accept", accept}});
}

}  // namespace net
