/*
 * Keeps ties in the store under one kind for each owner, with the other player's id as the key. So
 * an owner has at most one tie with a given player, and saving a new one replaces it. Asking,
 * befriending and parting touch both sides, while Keep writes just the side that it is given.
 */
#include "server/social/circles.h"

#include <algorithm>

#include "server/store.h"

namespace server {
namespace {

std::string KindOf(const UserId& owner) { return "ties of " + owner; }

}  // namespace

std::vector<Tie> Circles::Of(const UserId& owner) { return _store.LoadAll<Tie>(KindOf(owner)); }

std::vector<UserId> Circles::FriendsOf(const UserId& owner) {
  std::vector<UserId> friends;
  for (const Tie& tie : Of(owner))
    if (tie.kind == Tie::Kind::Friend) friends.push_back(tie.userId);
  return friends;
}

std::optional<Tie> Circles::Find(const UserId& owner, const UserId& other) {
  return _store.Load<Tie>(KindOf(owner), other);
}

bool Circles::Are(Tie::Kind kind, const UserId& owner, const UserId& other) {
  std::optional<Tie> tie = Find(owner, other);
  return tie && tie->kind == kind;
}

void Circles::Ask(const UserId& from, const UserId& to, const std::string& now) {
  Keep(from, {to, Tie::Kind::Asked, now});
  Keep(to, {from, Tie::Kind::WasAsked, now});
}

// Replaces a request on both sides. The new ties start with nothing unread and no time of reading.
void Circles::Befriend(const UserId& one, const UserId& other, const std::string& now) {
  Keep(one, {other, Tie::Kind::Friend, now});
  Keep(other, {one, Tie::Kind::Friend, now});
}

void Circles::Part(const UserId& one, const UserId& other) {
  _store.Remove(KindOf(one), other);
  _store.Remove(KindOf(other), one);
}

// Drops requests from the front of the list, on the asker's side too. With 5 requests and a count
// of 3, those at 0 and 1 go. The sum in the condition avoids an unsigned subtraction, which would
// wrap when there are fewer requests than count.
void Circles::KeepNewestRequests(const UserId& to, std::size_t count) {
  std::vector<Tie> requests = Of(to);
  std::erase_if(requests, [](const Tie& tie) { return tie.kind != Tie::Kind::WasAsked; });
  for (std::size_t i = 0; i + count < requests.size(); ++i) Part(to, requests[i].userId);
}

void Circles::Keep(const UserId& owner, const Tie& tie) { _store.Save(KindOf(owner), tie.userId, tie); }

}  // namespace server
