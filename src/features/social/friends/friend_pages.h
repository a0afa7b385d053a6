#pragma once
// The pages of the friends window.

#include "features/social/friends/friends_window_view.h"

namespace features {

// The two lists of the friends window: friends by presence, and requests.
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

// The page of the friends window on which a player is found by name and asked to be a friend.
class AddFriendPage {
 public:
  AddFriendPage(FriendsWindowView& view, FriendLists& lists);

  void Open();
  void OnSearchResult(bool found, const std::string& username, const std::string& userId, bool isOnline);
  void EndWaiting();  // no answer comes any more
  void OnFriendRequestSent(bool success, const std::string& friendUsername, const std::string& error);

 private:
  void Reset();
  void OnSearch();
  void OnSendRequest();
  bool CheckOnline();  // before it asks the server, and says so if nobody would hear it
  void SetAddStatus(const std::string& text, Color color);

  FriendsWindowView& _view;
  FriendLists& _lists;
  std::string _searchedUserId;
  bool _isWaiting = false;  // for an answer
};

}  // namespace features
