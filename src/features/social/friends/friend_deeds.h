#pragma once
// Inviting and watching a friend: the rules and words that the friends window and the older panel share.

#include <string>

#include "net/wire/social_records.h"

namespace features {

struct FriendDeeds {
  struct Outcome {
    std::string text;
    bool isError = false;
  };
  static std::string WhyNotInvite(const net::FriendInfo& one);  // empty: nothing speaks against it
  static std::string InviteResult(bool success, const std::string& targetUsername);
  static Outcome Spectate(const net::FriendInfo& one);
  static std::string SpectateRefusal(const net::Text& reason);
};

// An invitation into the player's lobby. Where there is none yet, one is made as the lobby page has it, and the
// invitation waits for it.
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
