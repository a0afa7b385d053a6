#pragma once
// The page of the friends window on which a player is found by name and asked to be a friend.

#include "features/social/friends/friends_window_view.h"

namespace features {

class AddFriendPage {
 public:
  AddFriendPage(FriendsWindowView& view, FriendLists& lists);

  void Open();
  void OnSearchResult(bool found, const std::string& username, const std::string& userId, bool isOnline);
  void OnFriendRequestSent(bool success, const std::string& friendUsername, const std::string& error);

 private:
  void Reset();
  void OnSearch();
  void OnSendRequest();
  void SetAddStatus(const std::string& text, Color color);

  FriendsWindowView& _view;
  FriendLists& _lists;
  std::string _searchedUserId;
};

}  // namespace features
