#include "base/log.h"
#include "base/text.h"
#include "net/connection/dispatcher.h"
#include "net/lobby/lobby_channel.h"

namespace net {

LobbyChannel::LobbyChannel(Connection& server, Dispatcher& dispatcher, base::Storage& settings, CurrentLobby& lobby)
    : _server(server), _settings(settings), _lobby(lobby) {
  ListenTo(dispatcher);
  ListenToInvites(dispatcher);
  ListenToSearch(dispatcher);
}

void LobbyChannel::Enter(const ServerMessage& message, const base::Event<const LobbyState&>& event) {
  if (!message.lobbyState) return;
  _lobby.Enter(*message.lobbyState);
  event.Raise(*message.lobbyState);
}

void LobbyChannel::ListenTo(Dispatcher& dispatcher) {
  dispatcher.On("lobbyCreated", [this](const ServerMessage& message) { Enter(message, OnLobbyCreated); });
  dispatcher.On("lobbyUpdated", [this](const ServerMessage& message) { Enter(message, OnLobbyUpdated); });
  dispatcher.On("lobbyRestored", [this](const ServerMessage& message) {
    const LobbyState& lobby = OrEmpty(message.lobbyState);
    base::LogInfo(
        base::Format("[RematchDiag] lobbyRestored received: lobbyId={0}, players={1}, host={2}, localUser={3}",
                     lobby.lobbyId, lobby.players.size(), lobby.hostUserId, _server.UserId()));
    Enter(message, OnLobbyRestored);
  });
  dispatcher.On("lobbyJoined", [this](const ServerMessage& message) {
    if (!IsEmpty(message.hostUserId))
      OnLobbyJoined.Raise(*message.hostUserId, OrEmpty(message.hostUsername), false);
    else if (!IsEmpty(message.guestUserId))
      OnLobbyJoined.Raise(*message.guestUserId, OrEmpty(message.guestUsername), true);
  });
  dispatcher.On("lobbyDisbanded", [this](const ServerMessage& message) {
    base::LogInfo("[RematchDiag] lobbyDisbanded received: reason=" + OrEmpty(message.reason) +
                  ", localUser=" + _server.UserId());
    _lobby.Leave();
    OnLobbyDisbanded.Raise(OrEmpty(message.reason));
  });
  dispatcher.On("lobbyStartPending",
                [this](const ServerMessage& message) { OnLobbyStartPending.Raise(OrEmpty(message.missing)); });
  dispatcher.On("changeGameModeError",
                [this](const ServerMessage& message) { OnGameModeChangeError.Raise(OrEmpty(message.message)); });
}

void LobbyChannel::ListenToInvites(Dispatcher& dispatcher) {
  dispatcher.On("inviteSent", [this](const ServerMessage& message) {
    if (message.success && !IsInLobby()) _lobby.id = OrEmpty(message.lobbyId);
    OnInviteSent.Raise(message.success, OrEmpty(message.targetUsername), message.lobbyId.value_or(_lobby.id));
  });
  dispatcher.On("inviteReceived", [this](const ServerMessage& message) {
    _lastInvite = {message.fromUserId, message.fromUsername,      OrEmpty(message.fromAvatarId),
                   message.lobbyId,    OrEmpty(message.gameMode), message.turnDurationSeconds,
                   message.noTurnLimit};
    OnInviteReceived.Raise(message.fromUserId, message.fromUsername, message.lobbyId);
  });
  dispatcher.On("inviteDeclined", [this](const ServerMessage& message) {
    _lobby.id.clear();
    OnInviteDeclined.Raise(OrEmpty(message.targetUserId), OrEmpty(message.targetUsername));
  });
  dispatcher.On("inviteCancelled", [this](const ServerMessage& message) {
    OnInviteCancelled.Raise(OrEmpty(message.lobbyId), OrEmpty(message.fromUserId), OrEmpty(message.fromUsername));
  });
}

void LobbyChannel::ListenToSearch(Dispatcher& dispatcher) {
  auto acceptance = [](const ServerMessage& message) {
    return MatchAcceptanceState{message.lobbyId, OrEmpty(message.playerIds), OrEmpty(message.acceptedUserIds),
                                OrEmpty(message.declinedUserIds), message.deadlineUnixMs};
  };
  dispatcher.On("matchmaking", [this](const ServerMessage& message) {
    base::LogInfo("Matchmaking: " + OrEmpty(message.status) + " - " + OrEmpty(message.message));
    OnMatchmaking.Raise();
  });
  dispatcher.On("matchFound", [this, acceptance](const ServerMessage& message) {
    MatchAcceptanceState found = acceptance(message);
    base::LogInfo(
        base::Format("[NetworkManager] matchFound received — lobbyId={0}, players={1}, deadline={2}, listenerCount={3}",
                     OrEmpty(found.lobbyId), found.playerIds.size(), found.deadlineUnixMs, OnMatchFound.Count()));
    OnMatchFound.Raise(found);
  });
  dispatcher.On("matchAcceptanceUpdate", [this, acceptance](const ServerMessage& message) {
    OnMatchAcceptanceUpdate.Raise(acceptance(message));
  });
  dispatcher.On("matchDeclined", [this](const ServerMessage& message) {
    Sync(message);
    OnMatchDeclined.Raise();
  });
  dispatcher.On("matchmakingResumed", [this](const ServerMessage& message) {
    Sync(message);
    OnMatchmakingResumed.Raise();
  });
}

void LobbyChannel::Sync(const ServerMessage& message) {
  if (!IsEmpty(message.lobbyId)) _lobby.id = *message.lobbyId;
  if (!message.lobbyState) return;
  _lobby.state = *message.lobbyState;
  OnLobbyUpdated.Raise(*message.lobbyState);
}

}  // namespace net
