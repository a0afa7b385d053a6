#pragma once
// The player's friends and requests as the server last told them, and what may be asked of it about them. Without a
// connection requests are dropped.

#include <vector>

#include "net/wire/social_records.h"

namespace features {

enum class FriendsTab { Friends, Requests, Add };
enum class Presence { InGame, Online, Offline };
Presence PresenceOf(const net::FriendInfo& one);

struct FriendLists {
  std::vector<net::FriendInfo> friends;
  std::vector<net::PendingRequestInfo> pending;
  std::vector<net::SentRequestInfo> sent;

  net::FriendInfo* Find(std::string_view userId);
  std::vector<net::FriendInfo> ByName(Presence presence) const;
  bool SetOnline(std::string_view userId, bool isOnline);  // false for a stranger
  bool MarkUnread(std::string_view userId);                // whether that is new

  static void AskAnew();
  static void Search(const std::string& username);
  static void Request(const std::string& userId);
  static void Respond(const std::string& fromUserId, bool accept);
  static void Remove(const std::string& userId);
};

}  // namespace features
