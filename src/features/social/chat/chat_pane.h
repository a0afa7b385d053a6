#pragma once
// The chat of the friends window, with one friend at a time.

#include <map>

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
  void Tell(const std::string& text, bool isError = true);

  void OnChatHistory(const std::string& userId, const std::vector<net::ChatMessageInfo>& page, bool hasMore);
  void OnChatMessageReceived(const net::ChatMessageInfo& message);
  void OnChatMessageSent(const std::string& userId, const net::ChatMessageInfo& message);
  void OnChatMessageRefused(const std::string& userId, const std::string& content, std::string_view error);

 private:
  void Open(net::FriendInfo& one);
  void OnSendMessage();
  void Render(float fromBottom = 0);
  Sequence FitScreen();

  FriendsWindowView& _view;
  FriendLists& _lists;
  Conversation _conversation;
  std::map<std::string, std::string> _drafts;  // what is typed for each friend, and not yet sent
  bool _isBehind = false;
};

// Draws a conversation into the friends window: days, groups of messages, bubbles.
class ChatTranscript {
 public:
  static constexpr std::int64_t GroupGap = 10 * 60'000;  // the longest pause within a group, in milliseconds
  static constexpr float ReportGap = 8;

  static void Render(FriendsWindowView& view, const net::FriendInfo& other, const std::vector<ChatMsg>& messages);
  static std::string DayLabel(std::int64_t moment);

 private:
  ChatTranscript(FriendsWindowView& view, const net::FriendInfo& other) : _view(view), _other(other) {}
  void Add(const ChatMsg& message);
  void StartGroup(const ChatMsg& message);
  void AddBubble(const ChatMsg& message);
  void OfferReport(ChatBubbleView& bubble, const ChatMsg& message);
  void LeaveRoomForReport(ChatBubbleView& bubble, const Object& button);

  FriendsWindowView& _view;
  const net::FriendInfo& _other;
  const ChatMsg* _last = nullptr;
  ChatGroupView* _group = nullptr;
};

}  // namespace features
