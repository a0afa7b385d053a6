#include "features/social/friend_request_tracker.h"

#include "net/network_manager.h"
#include "net/social/friends_channel.h"
#include "ui/connection/server_questions.h"
#include "ui/pips/pip_counts.h"

namespace features {

void FriendRequestTracker::Created() {
  net::FriendsChannel& friends = net::NetworkManager::Instance().friends;
  WhileAlive(friends.OnFriendsListReceived, [this](const auto&, const auto& requests, const auto&) {
    _pending.clear();
    for (const net::PendingRequestInfo& request : requests)
      if (!request.fromUserId.empty()) _pending.insert(request.fromUserId);
    Announce();
  });
  WhileAlive(friends.OnFriendRequestReceived, [this](const std::string& userId, const std::string&) {
    if (!userId.empty() && _pending.insert(userId).second) Announce();
  });
  auto resolve = [this](const std::string& userId, const auto&...) {
    if (_pending.erase(userId)) Announce();
  };
  WhileAlive(friends.OnFriendRequestAccepted, resolve);
  WhileAlive(friends.OnFriendRequestDeclined, resolve);
  Announce();
  ui::AskServer(*this, [&friends] { friends.GetFriendsList(); });
}

void FriendRequestTracker::Announce() {
  ui::PipCounts::Publish(ui::PipSource::FriendRequests, PendingCount());
  Changed.Raise(PendingCount());
}

}  // namespace features
