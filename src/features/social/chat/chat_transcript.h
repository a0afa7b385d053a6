#pragma once
// Draws a conversation into the friends window: days, groups of messages, bubbles.

#include "features/social/chat/conversation.h"
#include "features/social/friends/friends_window_view.h"

namespace features {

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
