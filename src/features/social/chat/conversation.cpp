/*
 * Holds the chat with one friend as a list, oldest first, that grows at both ends: fetched pages
 * go in at the front, sent and received messages at the back. Load and Scrolled ask the server for
 * a page, and TakePage takes the answer, relying on the _outdated and _oldestMessageId they left
 * behind. Open has to come before Load, which does nothing without a friend id.
 */
#include "features/social/chat/conversation.h"

#include <algorithm>

#include "base/clock.h"
#include "base/date.h"
#include "base/text.h"
#include "net/network_manager.h"
#include "net/social/friends_channel.h"

namespace features {

using net::NetworkManager;

namespace {

std::string MyId() { return NetworkManager::Instance().UserId(); }

}  // namespace

ChatMsg ChatMsg::From(const net::ChatMessageInfo& message) {
  auto when = base::ParseDate(message.sentAt);
  return {message.senderId, message.messageId, message.content, when.value_or(base::UtcMilliseconds()),
          when.has_value()};
}

bool ChatMsg::IsMine() const { return senderId == MyId(); }

std::string ChatMsg::TimeText() const {
  base::Date date = base::LocalDate(when);
  return base::Format("{0:D2}:{1:D2}", date.hour, date.minute);
}

void Conversation::Open(const std::string& friendUserId) {
  Close();
  _friendId = friendUserId;
}

void Conversation::Load() {
  if (_friendId.empty()) return;
  // The old messages stay on show until the page is here. Counting them instead of clearing lets
  // TakePage spare what is added meanwhile: with 30 held and 2 more arriving, the first 30 go and
  // the 2 stay.
  _outdated = _messages.size();
  _oldestMessageId.reset();
  _hasMore = _loadingHistory = false;
  net::FriendsChannel& server = NetworkManager::Instance().friends;
  server.GetChatHistory(_friendId, PageSize);
  server.MarkChatRead(_friendId);
}

std::vector<ChatMsg> Conversation::Messages() const {
  std::vector<ChatMsg> all = _messages;
  for (const auto& line : NetworkManager::Instance().friends.UnsentTo(_friendId))
    all.push_back({.senderId = MyId(), .content = line.content, .when = line.when});
  return all;
}

Conversation::Page Conversation::TakePage(const std::vector<net::ChatMessageInfo>& newestFirst, bool hasMore) {
  Page page = _oldestMessageId ? Page::Older : Page::First;
  // The exchange sets the count back to 0, so that a later, older page erases nothing.
  _messages.erase(_messages.begin(), _messages.begin() + static_cast<std::ptrdiff_t>(std::exchange(_outdated, 0)));
  _hasMore = hasMore;
  _loadingHistory = false;
  for (const net::ChatMessageInfo& message : newestFirst) {
    // One that came while the page was on its way is in the page, too.
    bool isKnown = std::ranges::count(_messages, message.messageId, &ChatMsg::messageId) > 0;
    // Newest first, each put in front: 5, 4, 3 ends up as 3, 4, 5. A known message is skipped here
    // but still moves _oldestMessageId, from which the next page is asked.
    if (!isKnown) _messages.insert(_messages.begin(), ChatMsg::From(message));
    _oldestMessageId = message.messageId;
  }
  return page;
}

void Conversation::Scrolled(float position) {
  // Load clears _hasMore, so nothing older is asked for until TakePage has had the first page.
  if (!_hasMore || _loadingHistory || !_oldestMessageId || position < LoadMoreThreshold) return;
  _loadingHistory = true;
  NetworkManager::Instance().friends.GetChatHistory(_friendId, PageSize, _oldestMessageId);
}

bool Conversation::Send(const std::string& content) const {
  if (_friendId.empty() || content.empty()) return false;
  NetworkManager::Instance().friends.SendChatMessage(_friendId, content);
  return true;
}

void Conversation::Receive(const net::ChatMessageInfo& message) {
  _messages.push_back(ChatMsg::From(message));
  NetworkManager::Instance().friends.MarkChatRead(_friendId);
}

}  // namespace features
