#pragma once
// The invitations that the player has sent from the current lobby, and that nobody has answered yet.

#include "menu/common.h"
#include "net/wire/lobby_records.h"
#include "ui/widgets/lasting.h"

namespace menu {

class PendingLobbyInvites : public ui::Lasting<PendingLobbyInvites> {
 public:
  static constexpr std::string_view ObjectName = "PendingLobbyInvites";
  struct Entry {
    std::string userId, username, avatarId;
  };
  static inline base::Event<> Changed;

  static std::span<const Entry> Entries();  // oldest first
  static void Add(const std::string& userId, const std::string& username, const std::string& avatarId);
  static void Cancel(std::string userId);  // and tells the server
  static void Remove(const std::string& userId);
  static void Clear();

  void Created() override;

 private:
  void TellLost() const;
  void DropThoseOfAnotherLobby();
  void OnInviteSent(bool success, const std::string& targetUsername, const std::string& lobbyId);
  void OnLobbyState(const net::LobbyState& lobby);

  std::vector<Entry> _entries;
  std::string _lobbyId;
};

}  // namespace menu
