#pragma once
// The invitations that the player has sent from the current lobby, and that nobody has answered yet.

#include "menu/common.h"
#include "net/wire/lobby_records.h"

namespace menu {

class PendingLobbyInvites : public Component {
 public:
  struct Entry {
    std::string userId, username, avatarId;
  };
  static inline base::Event<> Changed;

  static PendingLobbyInvites& Instance();  // made on first use; it survives all scenes
  static std::span<const Entry> Entries();  // oldest first
  static void Add(const std::string& userId, const std::string& username, const std::string& avatarId);
  static void Cancel(std::string userId);  // and tells the server
  static void Remove(const std::string& userId);
  static void Clear();

 private:
  void Subscribe();
  void DropThoseOfAnotherLobby();
  void OnInviteSent(bool success, const std::string& targetUsername, const std::string& lobbyId);
  void OnLobbyState(const net::LobbyState& lobby);

  static inline Ref<PendingLobbyInvites> _instance;
  std::vector<Entry> _entries;
  std::string _lobbyId;
  bool _subscribed = false;
};

}  // namespace menu
