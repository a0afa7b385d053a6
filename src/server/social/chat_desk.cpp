/*
 * Lets friends write to each other, page back through what was written and mark it as read. Both
 * sides of a chat share one kind in the store, while the unread flag and the time of reading lie
 * in each player's own tie. Sending sets the flag in the recipient's tie, and marking as read
 * clears it in the reader's. A message that can't be sent is answered with an error; the other two
 * actions throw Ignored when there is no friendship.
 */
#include "server/social/chat_desk.h"

#include "base/date.h"
#include "base/random.h"
#include "server/actions.h"
#include "server/connections/connections.h"
#include "server/players/users.h"
#include "server/social/friends_desk.h"
#include "server/social/players_text.h"
#include "server/store.h"

namespace server {
namespace {

constexpr std::size_t longestChatMessage = 500;
constexpr int longestPage = 50, mostKept = 2000;  // messages

struct ChatRequest {
  std::string friendUserId, content, beforeMessageId;
  int limit = 30;
  FIELDS(ChatRequest, friendUserId, content, beforeMessageId, limit)
};

// The smaller id goes first, so both sides reach the same messages: "b" and "a" in either order
// give "chat of a and b".
std::string ChatOf(const UserId& one, const UserId& other) {
  return "chat of " + std::min(one, other) + " and " + std::max(one, other);
}

}  // namespace

ChatDesk::ChatDesk(const Parts& parts) : _parts(parts) {
  using Ask = const ChatRequest&;
  Actions& actions = _parts.actions;
  actions.On<ChatRequest>("sendChatMessage", [this](const UserId& sender, Ask ask) {
    Send(sender, ask.friendUserId, PlayersText(ask.content, longestChatMessage));
  });
  actions.On<ChatRequest>("getChatHistory", [this](const UserId& sender, Ask ask) {
    // A limit of 0 becomes 1, and one of 80 becomes 50.
    TellHistory(sender, ask.friendUserId, std::clamp(ask.limit, 1, longestPage), ask.beforeMessageId);
  });
  actions.On<ChatRequest>("markChatRead", [this](auto& sender, Ask ask) { MarkRead(sender, ask.friendUserId); });
}

std::optional<net::ChatMessageInfo> ChatDesk::Find(const UserId& one, const UserId& other,
                                                   const std::string& messageId) {
  return _parts.store.Load<net::ChatMessageInfo>(ChatOf(one, other), messageId);
}

// Gives a copy of the owner's side. A change to it lasts only once it goes back through
// Circles::Keep.
Tie ChatDesk::Friendship(const UserId& owner, const UserId& other) {
  if (!_parts.circles.Are(Tie::Kind::Friend, owner, other)) throw Ignored("they are no friends");
  return *_parts.circles.Find(owner, other);
}

void ChatDesk::Send(const UserId& senderId, const UserId& to, const std::string& content) {
  User sender = _parts.users.Get(senderId);
  net::ChatMessageSent answer;
  // The first reason that fits is the answer, and nothing is stored before this choice.
  if (sender.isMuted) answer.error = "muted";
  else if (!_parts.circles.Are(Tie::Kind::Friend, senderId, to)) answer.error = "notFriends";
  else if (content.empty()) answer.error = "empty";
  if (answer.error) return _parts.connections.Send(senderId, answer);

  net::ChatMessageInfo message{base::NewUuid(), senderId, content, base::IsoText(_parts.clock.Now())};
  _parts.store.Save(ChatOf(senderId, to), message.messageId, message);
  // Trimmed after saving, so the new message counts among the 2000.
  _parts.store.KeepNewest(ChatOf(senderId, to), mostKept);
  // The recipient is the owner here: the flag belongs in the tie of the one who has yet to read.
  Tie readers = Friendship(to, senderId);
  readers.hasUnread = true;
  _parts.circles.Keep(to, readers);

  answer.success = true;
  answer.messageId = message.messageId;
  answer.sentAt = message.sentAt;
  _parts.connections.Send(senderId, answer);
  _parts.connections.Send(
      to, net::ChatMessageReceived{senderId, sender.username, content, message.messageId, message.sentAt});
}

void ChatDesk::TellHistory(const UserId& sender, const UserId& other, int limit, const std::string& beforeMessageId) {
  Friendship(sender, other);
  std::vector<std::string> ids = _parts.store.Ids(ChatOf(sender, other));
  // The page is filled backwards from the given id, which is itself left out. With ids a, b, c, d,
  // a limit of 2 and d given, it holds c, then b, and hasMore is true because a remains. An empty
  // id isn't found, so the walk starts at the end of the ids.
  auto next = std::ranges::find(ids, beforeMessageId);
  if (next == ids.end() && !beforeMessageId.empty()) throw Ignored("there is no such message");
  net::ChatHistory answer{.friendUserId = other};
  // A message that can't be loaded is skipped without using up the limit.
  while (next != ids.begin() && std::ssize(answer.messages) < limit)
    if (auto message = _parts.store.LoadSound<net::ChatMessageInfo>(ChatOf(sender, other), *--next))
      answer.messages.push_back(std::move(*message));
  answer.hasMore = next != ids.begin();
  _parts.connections.Send(sender, answer);
}

void ChatDesk::MarkRead(const UserId& sender, const UserId& other) {
  Tie tie = Friendship(sender, other);
  bool hadUnread = std::exchange(tie.hasUnread, false);
  tie.lastReadAt = base::IsoText(_parts.clock.Now());
  _parts.circles.Keep(sender, tie);
  _parts.connections.Send(sender, net::ChatReadConfirmed{other});
  // The list goes out only if the flag was set, so marking a read chat again costs no new list.
  if (hadUnread) _parts.friendsDesk.TellList(sender);  // the menu counts its badge from lists
}

}  // namespace server
