#pragma once
// An invitation into the player's lobby. Where there is none yet, one is made as the lobby page has it, and the
// invitation waits for it.

#include <string>

namespace features {

class LobbyInvitation {
 public:
  void Send(const std::string& userId);
  void SendFromLobbyPage(std::string userId);  // brings that up first
  bool SendWaiting();                          // when the server tells of a lobby; whether one went out
  void Forget() { _pendingAutoInviteUserId.clear(); }

 private:
  std::string _pendingAutoInviteUserId;
};

}  // namespace features
