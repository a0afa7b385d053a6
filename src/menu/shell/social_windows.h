#pragma once
// The social windows that the menu shows when the server tells of invitations and friends. Whatever answers false has
// a plainer stand-in in the scene.
//
//   static FriendsOfMenu windows;        SocialWindows::Current = &windows;        in the feature's `Register…`

#include <functional>
#include <optional>

#include "base/vector.h"
#include "net/wire/lobby_records.h"

namespace menu {

struct SocialNotice {
  std::string avatarId, title, message;  // plain texts: no tags are read in them
  bool isAlert = false;
  std::string actionLabel;
  std::function<void()> action;
};

struct SocialWindows {
  virtual ~SocialWindows() = default;
  virtual bool TryShowInviteWindow(std::optional<base::Vec2> /*anchor*/) { return false; }
  virtual void HideInviteWindow() {}
  virtual bool TryShowInvitation(const net::LobbyInviteInfo* /*details*/, const std::string& /*senderName*/,
                                 std::function<void(bool accepted)> /*answer*/) {
    return false;
  }
  virtual void HideInvitation() {}
  virtual bool TryShowToast(const SocialNotice&) { return false; }
  virtual void HideFriends() {}

  static inline SocialWindows* Current = nullptr;
  static SocialWindows& Get() {
    static SocialWindows none;
    return Current ? *Current : none;
  }
};

}  // namespace menu
