/*
 * Keeps three sets of user ids, friends, open requests and unread senders, in step with what the
 * server tells, and publishes the sizes of the last two for the menu. A full list replaces the
 * sets, while single events add or take out one id. Created subscribes before it asks for the
 * list, so that the answer finds its handler.
 */
#include "features/social/friend_request_tracker.h"

#include "features/social/friends/friends_window.h"
#include "net/network_manager.h"
#include "net/social/friends_channel.h"
#include "ui/connection/server_questions.h"
#include "ui/loc/loc.h"
#include "ui/notice/error_toast.h"
#include "ui/pips/pip_counts.h"

namespace features {

void FriendRequestTracker::Created() {
  net::FriendsChannel& friends = net::NetworkManager::Instance().friends;
  WhileAlive(friends.OnFriendsListReceived, [this](const auto& own, const auto& requests, const auto&) {
    // Emptied before they are filled, so that whoever is missing from the new list drops out.
    _friends.clear();
    _unread.clear();
    for (const net::FriendInfo& one : own) {
      _friends.insert(one.userId);
      if (one.hasUnread) _unread.insert(one.userId);
    }
    _pending.clear();
    for (const net::PendingRequestInfo& request : requests)
      if (!request.fromUserId.empty()) _pending.insert(request.fromUserId);
    Announce();
    AnnounceUnread();
  });
  WhileAlive(friends.OnFriendRequestReceived, [this](const std::string& userId, const std::string&) {
    // The insert fails for an id already there, so a repeated request is neither counted nor
    // announced twice.
    if (!userId.empty() && _pending.insert(userId).second) Announce();
  });
  WhileAlive(friends.OnFriendRequestAccepted, [this](const std::string& userId, const std::string&) {
    _friends.insert(userId);
    _pending.erase(userId);
    // Raised without a look at what changed, so listeners hear of a new friend even where the id
    // was not pending and the count stays the same.
    Announce();
  });
  WhileAlive(friends.OnFriendRemoved, [this](const std::string& userId) {
    _friends.erase(userId);
    Announce();
    if (_unread.erase(userId)) AnnounceUnread();
  });
  WhileAlive(friends.OnFriendRequestDeclined, [this](const std::string& userId) {
    if (_pending.erase(userId)) Announce();
  });
  // Profiles and throne rooms have a button for it, but no line for a refusal.
  WhileAlive(friends.OnFriendRequestSent, [](bool success, const auto&, const auto&, const std::string& error) {
    if (success || FriendsWindow::IsOpen()) return;
    ui::ErrorToast::ShowMessage(error.empty() ? ui::Loc::TOr("social.add.error", "Impossible d'envoyer la demande.")
                                              : error);
  });
  WhileAlive(friends.OnChatMessageReceived, [this](const std::string& userId, const auto&...) {
    // People are counted, not messages: three from one friend make 1. A chat that is being read
    // adds nothing.
    if (!FriendsWindow::IsReading(userId) && _unread.insert(userId).second) AnnounceUnread();
  });
  WhileAlive(friends.OnChatReadConfirmed, [this](const std::string& userId) {
    if (_unread.erase(userId)) AnnounceUnread();
  });
  // Gives the menu its counts before the server has answered; the list then corrects them.
  Announce();
  AnnounceUnread();
  ui::AskServer(*this, [&friends] { friends.GetFriendsList(); });
}

void FriendRequestTracker::Announce() {
  ui::PipCounts::Publish(ui::PipSource::FriendRequests, PendingCount());
  Changed.Raise(PendingCount());
}

void FriendRequestTracker::AnnounceUnread() const {
  ui::PipCounts::Publish(ui::PipSource::UnreadFriends, static_cast<int>(_unread.size()));
}

}  // namespace features
