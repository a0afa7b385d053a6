/*
 * Registers what the channel does when the server speaks of lobbies, invitations and the search. A
 * typical handler first settles the replies and invitations still pending, then updates the shared
 * `CurrentLobby`, and raises its event last, so that a subscriber who asks the channel already
 * gets the new state. Messages that bring a whole lobby go through `Enter`, while those that end
 * an attempted match go through `Sync`.
 */
#include "base/log.h"
#include "base/text.h"
#include "net/connection/dispatcher.h"
#include "net/lobby/lobby_channel.h"

namespace net {

// The callbacks and handlers hold `this`, so the channel must stay at its address while the queues
// and the dispatcher can call it. Two replies count as the same whatever lobby they name.
LobbyChannel::LobbyChannel(const Sender& sender, Dispatcher& dispatcher, CurrentLobby& lobby)
    : _server(sender.server),
      _settings(sender.settings),
      _lobby(lobby),
      _invitations(sender, {.send = [this](const Invitation& one) { Send(one); },
                            .ignored = [](const Invitation&) { /* nobody answers to the end of one */ }}),
      _replies(sender, {.send = [this](const Reply& reply) { Send(reply); },
                        .isSame = [](auto&, auto&) { return true; },
                        .ignored =
                            [this](const Reply& reply) {
                              // Only a player who accepted is waiting to get in, so an ignored
                              // refusal passes in silence.
                              if (reply.accept) OnInviteExpired.Raise();
                            }}) {
  ListenTo(dispatcher);
  ListenToInvites(dispatcher);
  ListenToSearch(dispatcher);
  // Only the flag is cleared; the lobby's id and players stay. Outside a lobby there may be no
  // state to change.
  _lost = _server.OnDisconnected.Connect([this] {  // which ends a search on both sides
    if (_lobby.state) _lobby.state->isSearching = false;
  });
}

// A message without a state is dropped whole: nothing changes and no event is raised.
void LobbyChannel::Enter(const OfLobby& told, const base::Event<const LobbyState&>& event) {
  if (!told.lobbyState) return;
  // Being in this lobby shows that the reply to its invitation has arrived, so it needn't be sent
  // again. Replies to other lobbies stay pending.
  _replies.Forget([&told](const Reply& reply) { return reply.lobbyId == told.lobbyState->lobbyId; });
  _lobby.Enter(*told.lobbyState);
  event.Raise(*told.lobbyState);
}

void LobbyChannel::ListenTo(Dispatcher& dispatcher) {
  dispatcher.On<LobbyCreated>([this](const LobbyCreated& lobby) { Enter(lobby, OnLobbyCreated); });
  dispatcher.On<LobbyUpdated>([this](const LobbyUpdated& lobby) { Enter(lobby, OnLobbyUpdated); });
  dispatcher.On<LobbyRestored>([this](const LobbyRestored& restored) {
    // An empty state takes the place of a missing one so that the log line can read its fields.
    // `Enter` then drops such a message.
    const LobbyState& lobby = OrEmpty(restored.lobbyState);
    base::LogInfo(
        base::Format("[RematchDiag] lobbyRestored received: lobbyId={0}, players={1}, host={2}, localUser={3}",
                     lobby.lobbyId, lobby.players.size(), lobby.hostUserId, _server.UserId()));
    Enter(restored, OnLobbyRestored);
  });
  // The host is looked at first: with host "a" and guest "b" the event tells of "a" with `isGuest`
  // false, and "b" isn't mentioned. With neither id nothing is raised.
  dispatcher.On<LobbyJoined>([this](const LobbyJoined& joined) {
    if (!IsEmpty(joined.hostUserId)) _replies.ForgetAll();
    if (!IsEmpty(joined.hostUserId)) OnLobbyJoined.Raise(*joined.hostUserId, OrEmpty(joined.hostUsername), false);
    else if (!IsEmpty(joined.guestUserId))
      OnLobbyJoined.Raise(*joined.guestUserId, OrEmpty(joined.guestUsername), true);
  });
  dispatcher.On<LobbyDisbanded>([this](const LobbyDisbanded& end) {
    base::LogInfo("[RematchDiag] lobbyDisbanded received: reason=" + end.reason + ", localUser=" + _server.UserId());
    // It was to the one that ends, or has run out while the player was away.
    if (!IsInLobby() || end.reason == Forgotten) ForgetInvite();
    // This comes after the test above, which needs to know whether the player was still in a
    // lobby. An invitation to another lobby outlives the end of this one, unless the reason is
    // `Forgotten`.
    _lobby.Leave();
    _replies.ForgetAll();
    _invitations.ForgetAll();
    OnLobbyDisbanded.Raise(end.reason);
  });
  dispatcher.On<LobbyStartPending>([this](const auto& start) { OnLobbyStartPending.Raise(start.missing); });
  dispatcher.On<ChangeGameModeError>([this](const auto& error) { OnGameModeChangeError.Raise(error.message); });
}

void LobbyChannel::ListenToInvites(Dispatcher& dispatcher) {
  dispatcher.On<InviteSent>([this](const InviteSent& sent) {
    // An answer that names nobody fits whichever invitation is pending; one that names "u7" fits
    // only the invitation to "u7". Cancellations are skipped because no answer belongs to them.
    _invitations.TakeAnswer([&sent](const Invitation& one) {
      return !one.isCancelled && (sent.targetUserId.empty() || one.target == sent.targetUserId);
    });
    _hasInvitedTooOften = sent.hasInvitedTooOften;
    // Outside a lobby the answer can be the first to tell the lobby's id. It brings no state, so
    // `CurrentLobbyState` isn't touched here, and an id already known isn't replaced.
    if (sent.success && !IsInLobby()) _lobby.id = OrEmpty(sent.lobbyId);
    OnInviteSent.Raise(sent.success, sent.targetUsername, sent.lobbyId.value_or(_lobby.id));
  });
  dispatcher.On<LobbyInviteInfo>([this](const LobbyInviteInfo& invite) {
    _replies.ForgetAll();  // they were to earlier ones
    _lastInvite = invite;
    OnInviteReceived.Raise(invite.fromUserId, invite.fromUsername, invite.lobbyId);
  });
  dispatcher.On<InviteDeclined>([this](const InviteDeclined& invite) {
    _lobby.id.clear();
    OnInviteDeclined.Raise(invite.targetUserId, invite.targetUsername, invite.hasExpired);
  });
  dispatcher.On<InviteCancelled>([this](const InviteCancelled& invite) {
    _replies.Forget([&invite](const Reply& reply) { return reply.lobbyId == invite.lobbyId; });
    // Only the invitation to the cancelled lobby is dropped, so a late cancellation can't wipe out
    // a newer one. The event is raised either way.
    if (_lastInvite && _lastInvite->lobbyId == invite.lobbyId) ForgetInvite();
    OnInviteCancelled.Raise(invite.lobbyId, invite.fromUserId, invite.fromUsername, invite.hasExpired);
  });
}

void LobbyChannel::ListenToSearch(Dispatcher& dispatcher) {
  dispatcher.On<Matchmaking>([this](const Matchmaking& search) {
    base::LogInfo("Matchmaking: " + search.status + " - " + search.message);
    OnMatchmaking.Raise();
  });
  dispatcher.On<MatchFound>([this](const MatchFound& found) {
    // The count of listeners shows whether anyone was subscribed when the match was found.
    base::LogInfo(
        base::Format("[NetworkManager] matchFound received — lobbyId={0}, players={1}, deadline={2}, listenerCount={3}",
                     OrEmpty(found.lobbyId), found.playerIds.size(), found.deadlineUnixMs, OnMatchFound.Count()));
    OnMatchFound.Raise(found);
  });
  dispatcher.On<MatchAcceptanceUpdate>([this](const auto& update) { OnMatchAcceptanceUpdate.Raise(update); });
  dispatcher.On<MatchDeclined>([this](const MatchDeclined& lobby) {
    // `OnLobbyUpdated` is thus raised before `OnMatchDeclined`, whose subscribers find the lobby
    // up to date.
    Sync(lobby);
    OnMatchDeclined.Raise();
  });
  dispatcher.On<MatchmakingResumed>([this](const MatchmakingResumed& lobby) {
    Sync(lobby);
    OnMatchmakingResumed.Raise();
  });
}

// The id and the state are taken independently: a message with an id alone changes the id and
// raises no update. Unlike `Enter`, this leaves pending replies as they are.
void LobbyChannel::Sync(const OfLobby& told) {
  if (!IsEmpty(told.lobbyId)) _lobby.id = *told.lobbyId;
  if (!told.lobbyState) return;
  _lobby.state = *told.lobbyState;
  OnLobbyUpdated.Raise(*told.lobbyState);
}

}  // namespace net
