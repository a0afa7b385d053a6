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
  _lost = server.OnDisconnected.Connect([this] {  // which ends a search on both sides
    if (_lobby.state) _lobby.state->isSearching = false;
  });
}

void LobbyChannel::Enter(const OfLobby& told, const base::Event<const LobbyState&>& event) {
  if (!told.lobbyState) return;
  _lobby.Enter(*told.lobbyState);
  event.Raise(*told.lobbyState);
}

void LobbyChannel::ListenTo(Dispatcher& dispatcher) {
  dispatcher.On<LobbyCreated>([this](const LobbyCreated& lobby) { Enter(lobby, OnLobbyCreated); });
  dispatcher.On<LobbyUpdated>([this](const LobbyUpdated& lobby) { Enter(lobby, OnLobbyUpdated); });
  dispatcher.On<LobbyRestored>([this](const LobbyRestored& restored) {
    const LobbyState& lobby = OrEmpty(restored.lobbyState);
    base::LogInfo(
        base::Format("[RematchDiag] lobbyRestored received: lobbyId={0}, players={1}, host={2}, localUser={3}",
                     lobby.lobbyId, lobby.players.size(), lobby.hostUserId, _server.UserId()));
    Enter(restored, OnLobbyRestored);
  });
  dispatcher.On<LobbyJoined>([this](const LobbyJoined& joined) {
    if (!IsEmpty(joined.hostUserId))
      OnLobbyJoined.Raise(*joined.hostUserId, OrEmpty(joined.hostUsername), false);
    else if (!IsEmpty(joined.guestUserId))
      OnLobbyJoined.Raise(*joined.guestUserId, OrEmpty(joined.guestUsername), true);
  });
  dispatcher.On<LobbyDisbanded>([this](const LobbyDisbanded& end) {
    base::LogInfo("[RematchDiag] lobbyDisbanded received: reason=" + end.reason + ", localUser=" + _server.UserId());
    _lobby.Leave();
    OnLobbyDisbanded.Raise(end.reason);
  });
  dispatcher.On<LobbyStartPending>([this](const auto& start) { OnLobbyStartPending.Raise(start.missing); });
  dispatcher.On<ChangeGameModeError>([this](const auto& error) { OnGameModeChangeError.Raise(error.message); });
}

void LobbyChannel::ListenToInvites(Dispatcher& dispatcher) {
  dispatcher.On<InviteSent>([this](const InviteSent& sent) {
    if (sent.success && !IsInLobby()) _lobby.id = OrEmpty(sent.lobbyId);
    OnInviteSent.Raise(sent.success, sent.targetUsername, sent.lobbyId.value_or(_lobby.id));
  });
  dispatcher.On<LobbyInviteInfo>([this](const LobbyInviteInfo& invite) {
    _lastInvite = invite;
    OnInviteReceived.Raise(invite.fromUserId, invite.fromUsername, invite.lobbyId);
  });
  dispatcher.On<InviteDeclined>([this](const InviteDeclined& invite) {
    _lobby.id.clear();
    OnInviteDeclined.Raise(invite.targetUserId, invite.targetUsername);
  });
  dispatcher.On<InviteCancelled>([this](const InviteCancelled& invite) {
    OnInviteCancelled.Raise(invite.lobbyId, invite.fromUserId, invite.fromUsername);
  });
}

void LobbyChannel::ListenToSearch(Dispatcher& dispatcher) {
  dispatcher.On<Matchmaking>([this](const Matchmaking& search) {
    base::LogInfo("Matchmaking: " + search.status + " - " + search.message);
    OnMatchmaking.Raise();
  });
  dispatcher.On<MatchFound>([this](const MatchFound& found) {
    base::LogInfo(
        base::Format("[NetworkManager] matchFound received — lobbyId={0}, players={1}, deadline={2}, listenerCount={3}",
                     OrEmpty(found.lobbyId), found.playerIds.size(), found.deadlineUnixMs, OnMatchFound.Count()));
    OnMatchFound.Raise(found);
  });
  dispatcher.On<MatchAcceptanceUpdate>([this](const auto& update) { OnMatchAcceptanceUpdate.Raise(update); });
  dispatcher.On<MatchDeclined>([this](const MatchDeclined& lobby) {
    Sync(lobby);
    OnMatchDeclined.Raise();
  });
  dispatcher.On<MatchmakingResumed>([this](const MatchmakingResumed& lobby) {
    Sync(lobby);
    OnMatchmakingResumed.Raise();
  });
}

void LobbyChannel::Sync(const OfLobby& told) {
  if (!IsEmpty(told.lobbyId)) _lobby.id = *told.lobbyId;
  if (!told.lobbyState) return;
  _lobby.state = *told.lobbyState;
  OnLobbyUpdated.Raise(*told.lobbyState);
}

}  // namespace net
