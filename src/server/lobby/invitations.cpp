/*
 * Carries an invitation from the host's request to its end: accepted, refused, expired, or
 * withdrawn by the host or by the closing of the lobby. Open ones wait in _open, at most one for a
 * lobby and guest, and whatever ends one takes it out of that list. Closing a lobby withdraws its
 * invitations, so one found in the list has a living lobby, which the answers rely on. _sent and
 * _declined count recent invitations and refusals, to hold back a host who asks too often.
 */
#include "server/lobby/invitations.h"

#include "net/wire/lobby_records.h"
#include "net/wire/social_records.h"
#include "server/actions.h"
#include "server/connections/connections.h"
#include "server/data.h"
#include "server/players/users.h"

namespace server {
namespace {

struct InviteRequest {
  std::string username, targetUserId, lobbyId;
  bool accept = false;
  FIELDS(InviteRequest, username, targetUserId, lobbyId, accept)
};

bool IsOpen(const Lobby& lobby) { return lobby.HasRoom() && !lobby.isSearching; }

}  // namespace

Invitations::Invitations(const Lobbies::Parts& parts, Lobbies& lobbies, Actions& actions)
    : _parts(parts), _lobbies(lobbies) {
  using Ask = const InviteRequest&;
  lobbies.closing.Connect([this](const Lobby& lobby) { Withdraw(lobby.id); });
  actions.On<InviteRequest>("searchPlayer", [this](auto& sender, Ask ask) { SearchPlayer(sender, ask.username); });
  actions.On<InviteRequest>("inviteToLobby", [this](auto& sender, Ask ask) { Invite(sender, ask.targetUserId); });
  actions.On<InviteRequest>("cancelLobbyInvite", [this](const UserId& sender, Ask ask) {
    Lobby* lobby = _lobbies.Of(sender);
    // An empty target would mean all guests to Withdraw, so it is turned away here.
    if (lobby && lobby->Host() == sender && !ask.targetUserId.empty()) Withdraw(lobby->id, ask.targetUserId);
  });
  actions.On<InviteRequest>("respondLobbyInvite", [this](const UserId& sender, Ask ask) {
    // Taken out before anything is decided, so a second answer finds no invitation and can't count
    // twice.
    std::optional<Invitation> invitation = Take(ask.lobbyId, sender);
    Lobby* lobby = _lobbies.Find(ask.lobbyId);
    if (ask.accept && lobby && lobby->Find(sender)) return TellJoined(sender, *lobby);  // he didn't hear it
    if (ask.accept && invitation && IsOpen(*lobby) && !_parts.matches.IsPlaying(sender)) return Accept(sender, *lobby);
    // Only a real refusal counts against the host; an acceptance that came too late is reported to
    // him as expired instead. The key has the host first, as Pesters reads it.
    if (invitation && !ask.accept) _declined.Add(invitation->from + " " + sender, _parts.clock.Now());
    if (invitation) Decline(*invitation, ask.accept);
    if (ask.accept && !_lobbies.Of(sender)) return _lobbies.TellDisbanded(sender, "inviteExpired");
    if (ask.accept && invitation) TellCancelled(*invitation, true);  // he keeps his own lobby
  });
}

void Invitations::SearchPlayer(const UserId& sender, const std::string& name) {
  std::optional<UserId> found = _parts.users.FindByName(name);
  // Searching for oneself ends like an unknown name: the typed name comes back without a player's
  // id.
  if (!found || found == sender) return _parts.connections.Send(sender, net::SearchPlayerResult{.username = name});
  _parts.connections.Send(sender, net::SearchPlayerResult{.found = true,
                                                          .targetUserId = *found,
                                                          .username = _parts.users.Get(*found).username,
                                                          .isOnline = _parts.connections.IsOnline(*found)});
}

// Who has declined twice is left alone for a while, and nobody invites without end.
bool Invitations::Pesters(const UserId& sender, const UserId& target) {
  constexpr int mostInvitations = 10;
  std::int64_t now = _parts.clock.Now();
  // Two refusals by this target hold the sender back, and so do ten invitations to anybody: the
  // eleventh has to wait until older ones no longer count.
  return _declined.Count(sender + " " + target, now) > 1 || _sent.Count(sender, now) >= mostInvitations;
}

void Invitations::Invite(const UserId& sender, const UserId& target) {
  Lobby* lobby = _lobbies.Of(sender);
  net::InviteSent sent;
  bool hasCome = lobby && lobby->Find(target);  // the sender hasn't heard that he was invited
  bool mayCome = lobby && lobby->Host() == sender && IsOpen(*lobby) && _parts.connections.IsOnline(target) &&
                 !_parts.matches.IsPlaying(target);
  // Set just when frequency is the sole obstacle, so it isn't given as the reason when the lobby
  // is full or the target is offline.
  sent.hasInvitedTooOften = !hasCome && mayCome && Pesters(sender, target);
  sent.success = hasCome || (mayCome && !sent.hasInvitedTooOften);
  sent.targetUserId = target;
  sent.targetUsername = _parts.users.Get(target).username;
  if (lobby) sent.lobbyId = lobby->id;
  _parts.connections.Send(sender, sent);
  // Sent instead of an invitation: the state shows the sender who is already in. Inviting oneself
  // ends here too, as the sender is a member.
  if (hasCome) _parts.connections.Send(sender, net::LobbyUpdated{_lobbies.Told(*lobby)});
  if (hasCome || !sent.success) return;

  _sent.Add(sender, _parts.clock.Now());
  // Drops an earlier invitation of this guest to this lobby, so the pair has one entry and its
  // wait starts anew.
  Take(lobby->id, target);
  // Keeps ids instead of the Lobby pointer, which may be dead when the time is up. The guest hears
  // of a cancellation, the host of an expiry.
  auto expire = [this, lobbyId = lobby->id, sender, target] {
    Withdraw(lobbyId, target, true);
    Decline({lobbyId, sender, target}, true);
  };
  _open.push_back({lobby->id, sender, target, _parts.clock.In(_parts.waits.invitation, expire)});

  User host = _parts.users.Get(sender);
  _parts.connections.Send(target, net::LobbyInviteInfo{.lobbyId = lobby->id,
                                                       .gameMode = lobby->terms.gameMode,
                                                       .turnDurationSeconds = lobby->terms.turnDurationSeconds,
                                                       .noTurnLimit = lobby->terms.noTurnLimit,
                                                       .fromUserId = sender,
                                                       .fromUsername = host.username,
                                                       .fromAvatarId = host.avatarId});
}

void Invitations::TellJoined(const UserId& guest, const Lobby& lobby) {
  User host = _parts.users.Get(lobby.Host());
  _parts.connections.Send(guest,
                          net::LobbyJoined{.lobbyId = lobby.id, .hostUserId = host.id, .hostUsername = host.username});
}

void Invitations::Accept(const UserId& guest, Lobby& lobby) {
  // Join takes the guest out of his old lobby first, and closes that one if he was its host. The
  // reference to this lobby outlives it, since lobbies sit in a std::list.
  _lobbies.Join(lobby, guest);
  TellJoined(guest, lobby);
  _parts.connections.Send(
      lobby.Host(),
      net::LobbyJoined{.lobbyId = lobby.id, .guestUserId = guest, .guestUsername = _parts.users.Get(guest).username});
  _lobbies.TellUpdate(lobby);
}

// A client forgets its lobby when it hears of a refusal, so it is told of the lobby again.
void Invitations::Decline(Invitation invitation, bool hasExpired) {
  _parts.connections.Send(invitation.from,
                          net::InviteDeclined{invitation.to, _parts.users.Get(invitation.to).username, hasExpired});
  // Find is used without a null check, so this may be called only for an invitation whose lobby
  // hasn't closed.
  _parts.connections.Send(invitation.from, net::LobbyUpdated{_lobbies.Told(*_lobbies.Find(invitation.lobbyId))});
}

void Invitations::Withdraw(const std::string& lobbyId, const UserId& only, bool hasExpired) {
  // An empty id in only stands for all guests of the lobby.
  auto isMeant = [&](const Invitation& one) { return one.lobbyId == lobbyId && (only.empty() || one.to == only); };
  for (const Invitation& invitation : _open)
    if (isMeant(invitation)) TellCancelled(invitation, hasExpired);
  _open.remove_if(isMeant);
}

void Invitations::TellCancelled(const Invitation& invitation, bool hasExpired) {
  std::string host = _parts.users.Get(invitation.from).username;
  _parts.connections.Send(invitation.to, net::InviteCancelled{invitation.lobbyId, invitation.from, host, hasExpired});
}

std::optional<Invitations::Invitation> Invitations::Take(const std::string& lobbyId, const UserId& to) {
  auto found = std::ranges::find_if(_open, [&](auto& one) { return one.lobbyId == lobbyId && one.to == to; });
  if (found == _open.end()) return std::nullopt;
  // Copied without expiry, as the timer belongs to the entry that is erased next.
  Invitation taken{found->lobbyId, found->from, found->to};
  _open.erase(found);
  return taken;
}

}  // namespace server
