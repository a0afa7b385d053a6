#pragma once
// Who is whose friend, and who has asked to be. Both sides of each tie are kept, and always change together.

#include "server/players/user.h"

namespace server {

class Store;

struct Tie {
  enum class Kind { Friend, Asked, WasAsked };  // the second: by the one whose tie this is
  UserId userId;
  Kind kind = Kind::Friend;
  std::string since;
  std::string lastReadAt;
  bool hasUnread = false;
  FIELDS(Tie, userId, kind, since, lastReadAt, hasUnread)
};
ENUM(Tie::Kind, Friend, Asked, WasAsked)

class Circles {
 public:
  explicit Circles(Store& store) : _store(store) {}

  std::vector<Tie> Of(const UserId& owner);
  std::vector<UserId> FriendsOf(const UserId& owner);
  std::optional<Tie> Find(const UserId& owner, const UserId& other);
  bool Are(Tie::Kind kind, const UserId& owner, const UserId& other);

  void Ask(const UserId& from, const UserId& to, const std::string& now);
  void Befriend(const UserId& one, const UserId& other, const std::string& now);
  void Part(const UserId& one, const UserId& other);
  void KeepNewestRequests(const UserId& to, std::size_t count);  // of those that he has received
  void Keep(const UserId& owner, const Tie& tie);  // in place of the one with the same player

 private:
  Store& _store;
};

}  // namespace server
