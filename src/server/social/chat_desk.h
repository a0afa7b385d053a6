#pragma once
// Carries and keeps what friends write to each other.

#include "net/wire/social_records.h"
#include "server/desk_parts.h"
#include "server/social/circles.h"

namespace server {

class FriendsDesk;

class ChatDesk {
 public:
  struct Parts : DeskParts {
    Circles& circles;
    FriendsDesk& friendsDesk;
  };
  explicit ChatDesk(const Parts& parts);

  std::optional<net::ChatMessageInfo> Find(const UserId& one, const UserId& other, const std::string& messageId);

 private:
  void Send(const UserId& sender, const UserId& to, const std::string& content);
  void TellHistory(const UserId& sender, const UserId& other, int limit, const std::string& beforeMessageId);
  void MarkRead(const UserId& sender, const UserId& other);
  Tie Friendship(const UserId& owner, const UserId& other);  // nothing comes of a request without one

  Parts _parts;
};

}  // namespace server
