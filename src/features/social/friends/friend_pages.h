#pragma once
// The two lists of the friends window: friends by presence, and requests.

#include "features/social/friends/friends_window_view.h"

namespace features {

class FriendPages {
 public:
  FriendPages(FriendsWindowView& view, FriendLists& lists) : _view(view), _lists(lists) {}

  std::function<void(const std::string& userId)> onFriendClicked, onAvatarClicked;

  void RefreshFriends(std::string_view chatUserId);
  void RefreshRequests();

 private:
  void RefreshOnlineCount();
  void AddGroup(Presence presence, const std::string& header, std::string_view chatUserId);
  void FillFriendRow(FriendRowView& row, const net::FriendInfo& one, bool isInChat);
  void MakeAvatarOpenProfile(FriendRowView& row, const std::string& userId);
  FriendRowView& AddRequestRow(std::string_view avatarId, std::string_view name, std::string_view status);
  void Respond(const std::string& fromUserId, bool accept);

  FriendsWindowView& _view;
  FriendLists& _lists;
};

}  // namespace features
