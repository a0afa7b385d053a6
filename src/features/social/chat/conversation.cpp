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

std::string MyId() {
  return NetworkManager::Instance().UserId();
}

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
  AskForMessages();
  NetworkManager::Instance().friends.MarkChatRead(_friendId);
}

void Conversation::AskForMessages() {
  _outdated = _messages.size();
  _oldestMessageId.reset();
  _hasMore = _loadingHistory = false;
  NetworkManager::Instance().friends.GetChatHistory(_friendId, PageSize);
}

Conversation::Page Conversation::TakePage(const std::vector<net::ChatMessageInfo>& newestFirst, bool hasMore) {
  Page page = _oldestMessageId ? Page::Older : Page::First;
  std::vector<std::string> unanswered = TakeUnanswered(newestFirst);
  _hasMore = hasMore;
  _loadingHistory = false;
  for (const net::ChatMessageInfo& message : newestFirst) {
    // One that came while the page was on its way is in the page, too.
    bool isKnown = !message.messageId.empty() && std::ranges::count(_messages, message.messageId, &ChatMsg::messageId);
    if (!isKnown) _messages.insert(_messages.begin(), ChatMsg::From(message));
    _oldestMessageId = message.messageId;
  }
  for (const std::string& content : unanswered) Send(content);
  return page;
}

// What the player wrote on a connection that then broke, unless the page has it: only the answer was lost then.
std::vector<std::string> Conversation::TakeUnanswered(const std::vector<net::ChatMessageInfo>& page) {
  auto end = _messages.begin() + static_cast<std::ptrdiff_t>(std::exchange(_outdated, 0));
  std::vector<ChatMsg> before(_messages.begin(), end);
  _messages.erase(_messages.begin(), end);
  std::vector<std::string> unanswered;
  for (const ChatMsg& message : before)
    if (message.messageId.empty()) unanswered.push_back(message.content);
  for (const net::ChatMessageInfo& message : page) {
    auto same = std::ranges::find(unanswered, message.content);
    bool isNew = message.senderId == MyId() && !std::ranges::count(before, message.messageId, &ChatMsg::messageId);
    if (isNew && same != unanswered.end()) unanswered.erase(same);
  }
  return unanswered;
}

void Conversation::Scrolled(float position) {
  if (!_hasMore || _loadingHistory || !_oldestMessageId || position < LoadMoreThreshold) return;
  _loadingHistory = true;
  NetworkManager::Instance().friends.GetChatHistory(_friendId, PageSize, _oldestMessageId);
}

bool Conversation::Send(const std::string& content) {
  if (_friendId.empty() || content.empty()) return false;
  NetworkManager::Instance().friends.SendChatMessage(_friendId, content);
  _messages.push_back({.senderId = MyId(), .content = content, .when = base::UtcMilliseconds()});
  return true;
}

// Answers come in the order of the messages. One that was refused goes.
void Conversation::TakeSent(bool success, const std::string& messageId) {
  auto sent = std::ranges::find(_messages, "", &ChatMsg::messageId);
  if (sent == _messages.end()) return;
  if (success) sent->messageId = messageId;
  else _messages.erase(sent);
}

bool Conversation::HasUnanswered() const { return std::ranges::count(_messages, "", &ChatMsg::messageId) > 0; }

bool Conversation::AwaitsAnswer() const {
  return std::any_of(_messages.begin() + static_cast<std::ptrdiff_t>(_outdated), _messages.end(),
                     [](const ChatMsg& message) { return message.messageId.empty(); });
}

void Conversation::Receive(const net::ChatMessageInfo& message) {
  _messages.push_back(ChatMsg::From(message));
  NetworkManager::Instance().friends.MarkChatRead(_friendId);
}

}  // namespace features
