#include "menu/lobby/pending_lobby_invites.h"

#include "engine/objects/world.h"
#include "net/lobby/lobby_channel.h"
#include "net/network_manager.h"

namespace menu {
namespace {

using net::NetworkManager;

std::string CurrentLobbyId() {
  return NetworkManager::Instance().lobby.CurrentLobbyId();
}

}  // namespace

PendingLobbyInvites& PendingLobbyInvites::Instance() {
  if (!_instance) {
    Object& object = engine::World::Current().Create("PendingLobbyInvites");
    object.SurviveScenes();
    _instance = &object.Add<PendingLobbyInvites>();
  }
  return *_instance;
}

std::span<const PendingLobbyInvites::Entry> PendingLobbyInvites::Entries() {
  if (!_instance) return {};
  _instance->DropThoseOfAnotherLobby();
  return _instance->_entries;
}

void PendingLobbyInvites::Add(const std::string& userId, const std::string& username, const std::string& avatarId) {
  if (userId.empty()) return;
  PendingLobbyInvites& self = Instance();
  self.Subscribe();
  if (std::ranges::count(Entries(), userId, &Entry::userId)) return;
  if (self._entries.empty() || self._lobbyId.empty()) self._lobbyId = CurrentLobbyId();
  self._entries.push_back({userId, username, avatarId});
  Changed.Raise();
}

void PendingLobbyInvites::Cancel(std::string userId) {
  NetworkManager::Instance().lobby.CancelLobbyInvite(userId);
  Remove(userId);
}

void PendingLobbyInvites::Remove(const std::string& userId) {
  if (_instance && std::erase_if(_instance->_entries, [userId](const Entry& entry) { return entry.userId == userId; }))
    Changed.Raise();
}

void PendingLobbyInvites::Clear() {
  if (!_instance || _instance->_entries.empty()) return;
  _instance->_entries.clear();
  _instance->_lobbyId.clear();
  Changed.Raise();
}

void PendingLobbyInvites::Subscribe() {
  NetworkManager& network = NetworkManager::Instance();
  if (std::exchange(_subscribed, true)) return;
  WhileAlive(network.OnPlayerLeft, &PendingLobbyInvites::Clear);
  net::LobbyChannel& lobbies = network.lobby;
  WhileAlive(lobbies.OnInviteSent, &PendingLobbyInvites::OnInviteSent);
  WhileAlive(lobbies.OnInviteDeclined, [](const std::string& userId, const std::string&) { Remove(userId); });
  WhileAlive(lobbies.OnLobbyCreated, &PendingLobbyInvites::OnLobbyState);
  WhileAlive(lobbies.OnLobbyUpdated, &PendingLobbyInvites::OnLobbyState);
  WhileAlive(lobbies.OnLobbyDisbanded, [](const std::string&) { Clear(); });
}

void PendingLobbyInvites::DropThoseOfAnotherLobby() {
  std::string current = CurrentLobbyId();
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
  if (success || _entries.empty()) return;
  auto named = std::ranges::find(_entries, targetUsername, &Entry::username);
  Remove((named == _entries.end() ? _entries.back() : *named).userId);
}

void PendingLobbyInvites::OnLobbyState(const net::LobbyState& lobby) {
  if (!_lobbyId.empty() && !lobby.lobbyId.empty() && _lobbyId != lobby.lobbyId) return Clear();
  if (_lobbyId.empty()) _lobbyId = lobby.lobbyId;
  for (const net::LobbyPlayerInfo& player : lobby.players) Remove(player.userId);
}

}  // namespace menu
