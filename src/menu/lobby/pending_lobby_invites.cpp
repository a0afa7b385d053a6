/*
 * Keeps a list of unanswered invitations that belongs to one lobby at a time. The static functions
 * work on the single instance and raise Changed when they alter the list, while the server's
 * events, connected in Created, take out whoever declined or joined and clear the rest when the
 * lobby ends. The lobby's id may come later than the first invitation, so several methods fill it
 * in as soon as they learn it.
 */
#include "menu/lobby/pending_lobby_invites.h"

#include "base/text.h"
#include "engine/text/rich_text.h"
#include "net/connection/connection.h"
#include "net/lobby/lobby_channel.h"
#include "net/match/match_channel.h"
#include "net/network_manager.h"
#include "ui/loc/loc.h"
#include "ui/notice/error_toast.h"

namespace menu {
namespace {

using net::NetworkManager, ui::Loc;

std::string CurrentLobbyId() { return NetworkManager::Instance().lobby.CurrentLobbyId(); }

}  // namespace

// The span looks straight into _entries, so it must not be kept across an Add, Remove or Clear.
std::span<const PendingLobbyInvites::Entry> PendingLobbyInvites::Entries() {
  Instance().DropThoseOfAnotherLobby();
  return Instance()._entries;
}

void PendingLobbyInvites::Add(const std::string& userId, const std::string& username, const std::string& avatarId) {
  if (userId.empty()) return;
  PendingLobbyInvites& self = Instance();
  if (std::ranges::count(Entries(), userId, &Entry::userId)) return;
  // Remove can leave an old id behind an empty list, so the first entry takes the current one. It
  // may still be empty, if the lobby is yet to be created.
  if (self._entries.empty() || self._lobbyId.empty()) self._lobbyId = CurrentLobbyId();
  self._entries.push_back({userId, username, avatarId});
  Changed.Raise();
}

// The id is taken by value, as the caller may pass the one inside the entry that Remove erases.
void PendingLobbyInvites::Cancel(std::string userId) {
  NetworkManager::Instance().lobby.CancelLobbyInvite(userId);
  Remove(userId);
}

void PendingLobbyInvites::Remove(const std::string& userId) {
  // The lambda holds a copy: erase_if shifts the entries while it compares, and OnInviteSent
  // passes an id that lives in one of them.
  if (std::erase_if(Instance()._entries, [userId](const Entry& entry) { return entry.userId == userId; }))
    Changed.Raise();
}

void PendingLobbyInvites::Clear() {
  PendingLobbyInvites& self = Instance();
  if (self._entries.empty()) return;
  self._entries.clear();
  self._lobbyId.clear();
  Changed.Raise();
}

void PendingLobbyInvites::Created() {
  net::LobbyChannel& lobbies = NetworkManager::Instance().lobby;
  WhileAlive(lobbies.OnInviteSent, &PendingLobbyInvites::OnInviteSent);
  WhileAlive(lobbies.OnInviteDeclined, [](const std::string& userId, auto&&...) { Remove(userId); });
  WhileAlive(lobbies.OnLobbyCreated, &PendingLobbyInvites::OnLobbyState);
  WhileAlive(lobbies.OnLobbyUpdated, &PendingLobbyInvites::OnLobbyState);
  // TellLost needs the names, so it runs before Clear.
  WhileAlive(lobbies.OnLobbyDisbanded, [this](const std::string& reason) {
    if (reason == net::LobbyChannel::Forgotten) TellLost();
    Clear();
  });
  auto clear = [](auto&&...) { Clear(); };
  WhileAlive(lobbies.OnLobbyLeft, clear);
  WhileAlive(NetworkManager::Instance().match.OnGameStart, clear);  // the lobby has ended, too
  WhileAlive(NetworkManager::Instance().match.OnTDMultiGameStart, clear);
  WhileAlive(NetworkManager::Instance().match.OnGameResume, [](bool isResumed) {
    if (isResumed) Clear();
  });
  // Others go out again from their lobby.
  WhileAlive(NetworkManager::Instance().connection.OnDisconnected, [this] {
    // With a lobby still known, the invitations stay.
    if (!CurrentLobbyId().empty()) return;
    TellLost();
    Clear();
  });
}

void PendingLobbyInvites::TellLost() const {
  std::vector<std::string> names;
  // The names go into a rich text, where their own tags would take effect.
  for (const Entry& entry : _entries) names.push_back(engine::EscapeRich(entry.username));
  if (names.empty()) return;
  ui::ErrorToast::ShowMessage(
      Loc::TOr("toast.title.invite_cancelled", "Invitation annulée"),
      Loc::TOr("lobby.invite_lost", "La connexion s'est coupée. Invite {0} à nouveau.", base::Join(names, ", ")));
}

void PendingLobbyInvites::DropThoseOfAnotherLobby() {
  std::string current = CurrentLobbyId();
  // An unknown current lobby proves nothing, so the entries stay. This drop raises no Changed, so
  // reading Entries notifies nobody.
  if (_entries.empty() || current.empty() || current == _lobbyId) return;
  if (_lobbyId.empty()) {
    _lobbyId = current;
  } else {
    _entries.clear();
    _lobbyId.clear();
  }
}

void PendingLobbyInvites::OnInviteSent(bool success, const std::string& targetUsername, const std::string& lobbyId) {
  if (_lobbyId.empty()) _lobbyId = lobbyId;
  if (_entries.empty()) return;
  // A failure under a name that isn't in the list takes away the newest entry instead.
  auto named = std::ranges::find(_entries, targetUsername, &Entry::username);
  if (!success) Remove(named == _entries.end() ? _entries.back().userId : named->userId);
}

void PendingLobbyInvites::OnLobbyState(const net::LobbyState& lobby) {
  // Both ids must be known before they can differ. Entries without an id adopt that of this lobby.
  if (!_lobbyId.empty() && !lobby.lobbyId.empty() && _lobbyId != lobby.lobbyId) return Clear();
  if (_lobbyId.empty()) _lobbyId = lobby.lobbyId;
  // Whoever is in the lobby has no open invitation any more.
  for (const net::LobbyPlayerInfo& player : lobby.players) Remove(player.userId);
}

}  // namespace menu
