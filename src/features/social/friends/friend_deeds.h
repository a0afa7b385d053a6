#pragma once
// Inviting and watching a friend: the rules and words that the friends window and the older panel share.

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

}  // namespace features
