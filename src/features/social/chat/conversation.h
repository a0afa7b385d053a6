#pragma once
// The messages between the player and one friend, as far back as they were fetched.

#include <optional>
#include <vector>

#include "net/wire/social_records.h"

namespace features {

struct ChatMsg {
  std::string senderId;
  std::string messageId;  // empty until the server has it
  std::string content;
  std::int64_t when = 0;  // when it came, where the server's time can't be read
  bool isTimeKnown = true;

  static ChatMsg From(const net::ChatMessageInfo& message);
  bool IsMine() const;
  std::string TimeText() const;  // on the device's clock
};

class Conversation {
 public:
  static constexpr int PageSize = 30;
  static constexpr float LoadMoreThreshold = 0.95f;  // of the way up

  void Open(const std::string& friendUserId);
  void Load();  // the newest page, with every new connection
  void Close() { *this = {}; }
  const std::string& FriendId() const { return _friendId; }
  bool IsWith(std::string_view userId) const { return !userId.empty() && userId == _friendId; }
  std::vector<ChatMsg> Messages() const;  // oldest first, then what is on its way to the server

  enum class Page { First, Older };
  Page TakePage(const std::vector<net::ChatMessageInfo>& newestFirst, bool hasMore);
  void Scrolled(float position);  // 1 is the top
  bool Send(const std::string& content) const;  // whether there was something to send, and somebody to send it to
  void TakeSent(const net::ChatMessageInfo& message) { _messages.push_back(ChatMsg::From(message)); }
  void Receive(const net::ChatMessageInfo& message);

 private:
  std::string _friendId;
  std::vector<ChatMsg> _messages;
  std::size_t _outdated = 0;  // how many of them the page replaces that was asked for
  std::optional<std::string> _oldestMessageId;
  bool _hasMore = false, _loadingHistory = false;
};

}  // namespace features
