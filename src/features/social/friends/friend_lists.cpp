/*
 * Answers questions about the lists last received, and passes requests on to the server. The
 * requests leave the lists as they are; a caller who wants to show a change at once has to make it
 * there.
 */
#include "features/social/friends/friend_lists.h"

#include <algorithm>

#include "base/text.h"
#include "net/network_manager.h"
#include "net/social/friends_channel.h"

namespace features {

using net::FriendInfo, net::NetworkManager;

Presence PresenceOf(const FriendInfo& one) {
  // Offline wins over a leftover isInGame, so a friend has exactly one presence.
  return !one.isOnline ? Presence::Offline : one.isInGame ? Presence::InGame : Presence::Online;
}

FriendInfo* FriendLists::Find(std::string_view userId) {
  auto found = std::ranges::find(friends, userId, &FriendInfo::userId);
  // An empty id finds nobody, even if a record has one. The pointer leads into the vector and is
  // good until friends is changed.
  return found == friends.end() || userId.empty() ? nullptr : &*found;
}

std::vector<FriendInfo> FriendLists::ByName(Presence presence) const {
  std::vector<FriendInfo> some;
  std::ranges::copy_if(friends, std::back_inserter(some), [&](auto& one) { return PresenceOf(one) == presence; });
  // Case is ignored, so "bob" comes before "Carl"; names that are equal then keep their order in
  // friends.
  std::ranges::stable_sort(some, {}, [](const FriendInfo& one) { return base::Upper(one.username); });
  return some;
}

bool FriendLists::SetOnline(std::string_view userId, bool isOnline) {
  FriendInfo* one = Find(userId);
  if (!one) return false;
  one->isOnline = isOnline;
  // Going offline ends the game too, while coming online leaves the flag as it was.
  one->isInGame &= isOnline;
  return true;
}

bool FriendLists::MarkUnread(std::string_view userId) {
  FriendInfo* one = Find(userId);
  // The exchange returns the old flag: true for the first message, false for the next one or for a
  // stranger.
  return one && !std::exchange(one->hasUnread, true);
}

void FriendLists::AskAnew() { NetworkManager::Instance().friends.GetFriendsList(); }

void FriendLists::Search(const std::string& username) { NetworkManager::Instance().friends.SearchPlayer(username); }

void FriendLists::Request(const std::string& userId) { NetworkManager::Instance().friends.SendFriendRequest(userId); }

void FriendLists::Respond(const std::string& fromUserId, bool accept) {
  NetworkManager::Instance().friends.RespondFriendRequest(fromUserId, accept);
}

void FriendLists::Remove(const std::string& userId) { NetworkManager::Instance().friends.RemoveFriend(userId); }

}  // namespace features
