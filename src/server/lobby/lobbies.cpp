/*
 * Keeps the open lobbies in one list and moves players in, out and on into matches. Create and
 * Join make a player leave his old lobby first, so nobody sits in two. StartMatch closes the
 * lobbies it is given and parks those of two or more in _playing and in the store, until the end
 * of the match brings them back through Restore. Pointers to a lobby stay good while others come
 * and go, but not past its own closing.
 */
#include "server/lobby/lobbies.h"

#include "net/wire/lobby_records.h"
#include "server/connections/connections.h"
#include "server/data.h"
#include "server/players/users.h"
#include "server/store.h"

namespace server {

Lobby::Member* Lobby::Find(const UserId& userId) {
  auto found = std::ranges::find(members, userId, &Member::userId);
  return found == members.end() ? nullptr : &*found;
}

Lobbies::Lobbies(const Parts& parts) : _parts(parts) {
  _parts.matches.ended.Connect([this](const std::string& gameId, bool wasPlayed) {
    auto waiting = _playing.extract(gameId);
    if (!waiting) return;
    _parts.store.Remove(playingKind, gameId);
    if (!wasPlayed) return;
    for (Lobby& lobby : waiting.mapped()) Restore(std::move(lobby));
  });
}

// The matches must be back before this runs: a record whose match isn't found is removed for good.
void Lobbies::GoOn() {
  for (const std::string& gameId : _parts.store.Ids(playingKind)) {
    auto lobbies = _parts.store.LoadSound<std::vector<Lobby>>(playingKind, gameId);
    if (lobbies && _parts.matches.Find(gameId)) _playing[gameId] = std::move(*lobbies);
    else _parts.store.Remove(playingKind, gameId);
  }
}

Lobby* Lobbies::Find(const std::string& lobbyId) {
  auto found = std::ranges::find(_lobbies, lobbyId, &Lobby::id);
  return found == _lobbies.end() ? nullptr : &*found;
}

Lobby* Lobbies::Of(const UserId& userId) {
  auto found = std::ranges::find_if(_lobbies, [&](Lobby& lobby) { return lobby.Find(userId); });
  return found == _lobbies.end() ? nullptr : &*found;
}

// --- coming and going -------------------------------------------------------------------------------

Lobby& Lobbies::Create(const UserId& host, const LobbyTerms& terms) {
  Leave(host);
  return _lobbies.emplace_back(Lobby{base::NewUuid(), terms, {{host}}});
}

void Lobbies::Join(Lobby& lobby, const UserId& userId) {
  // There is no look for room here, so the caller must see to it. The user mustn't be the host of
  // this same lobby, or Leave would close it under the reference.
  Leave(userId);
  lobby.members.push_back({userId});
}

void Lobbies::Leave(const UserId& userId, const std::string& reasonIfHost) {
  Lobby* lobby = Of(userId);
  if (!lobby) return;
  // Asked before the erasing, since the host is whoever stands first.
  bool wasHost = lobby->Host() == userId;
  std::erase_if(lobby->members, [&](const Lobby::Member& member) { return member.userId == userId; });
  lobby->isStartPending = false;
  // The lobby may have lost its host by now, or have no members at all, so a listener mustn't rely
  // on Host().
  upset.Raise(*lobby);
  if (!wasHost) return TellUpdate(*lobby);
  for (const Lobby::Member& member : lobby->members) TellDisbanded(member.userId, reasonIfHost);
  Close(*lobby);
}

void Lobbies::Close(const Lobby& lobby) {
  // Raised while the lobby is still in the list, so that listeners can read it; after the removal
  // the reference is dead.
  closing.Raise(lobby);
  _lobbies.remove_if([&](const Lobby& other) { return &other == &lobby; });
}

void Lobbies::Lost(const UserId& userId) {
  Lobby* lobby = Of(userId);
  if (!lobby) return;
  Lobby::Member& member = *lobby->Find(userId);
  member.isPresent = false;
  // If he stays away he leaves like anybody else; the reason reaches the guests only when he was
  // the host.
  member.away = _parts.clock.In(_parts.waits.awayFromLobby, [this, userId] { Leave(userId, "organizerDisconnected"); });
  upset.Raise(*lobby);
  TellUpdate(*lobby);
}

void Lobbies::Arrived(const UserId& userId) {
  Lobby* lobby = Of(userId);
  if (!lobby) return;
  // Stops the countdown but doesn't set isPresent; that happens when the client sends
  // lobbyPresent.
  lobby->Find(userId)->away.Stop();
  _parts.connections.Send(userId, net::LobbyRestored{Told(*lobby)});
}

// --- matches ----------------------------------------------------------------------------------------

void Lobbies::StartMatch(const std::vector<Lobby*>& lobbies, int bots, const Matches::Wish& wish) {
  bool isVersus = lobbies.front()->terms.IsVersus();
  std::vector<User> players;
  std::vector<Lobby> parties;
  for (Lobby* lobby : lobbies) {
    for (const Lobby::Member& member : lobby->members) players.push_back(_parts.users.Get(member.userId));
    // The copy leaves out isSearching and isStartPending, so a lobby comes back at rest. Two
    // lobbies of one player each leave no party, and then nothing is stored.
    if (lobby->Size() > 1) parties.push_back({lobby->id, lobby->terms, lobby->members});
    Close(*lobby);
  }
  Matches& matches = _parts.matches;
  int turnSeconds = matches.TurnSecondsOf(wish);
  std::string gameId = isVersus ? matches.StartVersus(players, bots, turnSeconds) : matches.Start(players, wish);
  if (parties.empty()) return;
  // Saved first, because the move below empties parties.
  _parts.store.Save(playingKind, gameId, parties);
  _playing[gameId] = std::move(parties);
}

// Who dropped out of tower defence early may be somewhere else by now.
void Lobbies::Restore(Lobby lobby) {
  UserId host = lobby.Host();
  std::erase_if(lobby.members, [this](const Lobby::Member& member) {
    return Of(member.userId) || _parts.matches.IsPlaying(member.userId) || !_parts.connections.IsOnline(member.userId);
  });
  // The size is checked first, as Host() needs a member. Of A, B and C with A as host, losing C
  // brings A and B back, while losing A brings back nobody.
  if (lobby.Size() < 2 || lobby.Host() != host) return;
  // Nobody counts as present until his client sends lobbyPresent, so a start asked for before that
  // has to wait.
  for (Lobby::Member& member : lobby.members) member.isReady = member.isPresent = false;
  const Lobby& restored = _lobbies.emplace_back(std::move(lobby));
  Tell(restored, net::LobbyRestored{Told(restored)});
}

// --- telling ----------------------------------------------------------------------------------------

net::LobbyLook LobbyLookOf(const User& user) {
  return {user.kingSkinId, user.avatarId, user.borderId, user.nameStyleId,
          user.plateId,    user.ridozId,  user.boatId,   user.eloRating};
}

net::OfLobby Lobbies::Told(const Lobby& lobby) const {
  const LobbyTerms& terms = lobby.terms;
  net::LobbyState state{
      lobby.id,          lobby.Host(), terms.gameMode,      terms.Seats(),    terms.turnDurationSeconds,
      terms.noTurnLimit, terms.noBans, terms.botDifficulty, lobby.isSearching};
  for (const Lobby::Member& member : lobby.members) {
    User user = _parts.users.Get(member.userId);
    // The last field is the place in the lobby, counted before the push: 0 for the host, 1 for the
    // first guest.
    state.players.push_back({LobbyLookOf(user), user.id, user.username, member.isReady, member.isPresent,
                             static_cast<int>(state.players.size())});
  }
  return {lobby.id, std::move(state)};
}

void Lobbies::Tell(const Lobby& lobby, const net::Letter& letter) const {
  for (const Lobby::Member& member : lobby.members) _parts.connections.Send(member.userId, letter);
}

void Lobbies::TellUpdate(const Lobby& lobby) const { Tell(lobby, net::LobbyUpdated{Told(lobby)}); }

void Lobbies::TellLook(const User& user) {
  const Lobby* lobby = Of(user.id);
  if (!lobby) return;
  Tell(*lobby, net::LobbyCosmeticsUpdated{user.id, user.kingSkinId, user.ridozId, user.boatId, user.avatarId,
                                          user.borderId, user.nameStyleId, user.plateId});
}

void Lobbies::TellDisbanded(const UserId& userId, const std::string& reason) const {
  _parts.connections.Send(userId, net::LobbyDisbanded{reason});
}

}  // namespace server
