#pragma once
// The chat of the friends window, with one friend at a time.

#include "features/social/chat/conversation.h"
#include "features/social/friends/friends_window_view.h"

namespace features {

class ChatPane {
 public:
  ChatPane(FriendsWindowView& view, FriendLists& lists);

  std::function<void()> onMarksChanged;  // whose chat is open, or who has written
  const std::string& FriendId() const { return _conversation.FriendId(); }
  net::FriendInfo* Friend() { return _lists.Find(FriendId()); }  // none while it is closed

  void Toggle(const std::string& userId);
  void Close();
  void RefreshHeader();
  void FindFriendAgain();  // in a new list
  void CatchUp();          // with what came while the window was hidden

  void OnChatHistory(const std::string& userId, const std::vector<net::ChatMessageInfo>& page, bool hasMore);
  void OnChatMessageReceived(const net::ChatMessageInfo& message);

 private:
  void Open(net::FriendInfo& one);
  void OnSendMessage();
  void Render(float fromBottom = 0);

  FriendsWindowView& _view;
  FriendLists& _lists;
  Conversation _conversation;
  bool _isBehind = false;
};

}  // namespace features
