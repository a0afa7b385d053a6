/*
 * Carries friend requests, friend news and chat between the screens and the server. Most requests
 * are sent straight away, but chat lines and replies to friend requests wait in queues until they
 * are answered. `_lastMessages` holds the last known message for a friend, and a new line is
 * stamped with it. After a break that stamp helps to find out from the chat history which waiting
 * lines have arrived, so that only the others are sent again.
 */
#include "net/social/friends_channel.h"

#include "base/containers.h"
#include "base/date.h"
#include "net/connection/dispatcher.h"
#include "net/connection/server_clock.h"

namespace net {

// The queues differ in what follows a break. Waiting chat lines aren't simply repeated:
// `sendAgain` asks for the histories first, and `SendUnknown` goes on from there. Replies have no
// such step, as the friends list shows their outcome. The callbacks hold `this`, so the channel
// must not move.
FriendsChannel::FriendsChannel(const Sender& sender, Dispatcher& dispatcher)
    : _server(sender.server),
      _lines(sender, {.send =
                          [this](const ChatLine& line) {
                            _server.SendMessage("sendChatMessage",
                                                {{"friendUserId", line.friendUserId}, {"content", line.content}});
                          },
                      .storedAs = "quenvale.unsent_chat",
                      .sendAgain = [this](const std::vector<ChatLine>& lines) { AskWhatIsKnown(lines); }}),
      _replies(sender, {.send =
                            [this](const Reply& reply) {
                              _server.SendMessage("respondFriendRequest",
                                                  {{"fromUserId", reply.fromUserId}, {"accept", reply.accept}});
                            },
                        .ignored = [](const Reply&) { /* the list says what became of it */ }}) {
  // Comes after both queues have been built, because the handlers use them.
  ListenTo(dispatcher);
}

void FriendsChannel::ListenTo(Dispatcher& dispatcher) {
  dispatcher.On<FriendsList>([this](const FriendsList& list) {
    // Lines to people who are no longer friends are dropped, before listeners can ask for
    // `UnsentTo`. With friends a and b, a line to c goes; an empty list matches all lines.
    _lines.Forget([&](const ChatLine& line) {
      return !std::ranges::count(list.friends, line.friendUserId, &FriendInfo::userId);
    });
    OnFriendsListReceived.Raise(list.friends, list.pendingRequests, list.sentRequests);
  });
  // What the answer says doesn't matter here. It only ends the wait of a reply.
  dispatcher.On<FriendRequestResponded>([this](const auto&) { _replies.TakeAnswer(); });
  dispatcher.On<FriendRequestSent>([this](const FriendRequestSent& sent) {
    OnFriendRequestSent.Raise(sent.success, sent.friendUserId, sent.friendUsername, OrEmpty(sent.error));
  });
  dispatcher.On<FriendRequestReceived>(
      [this](const auto& asked) { OnFriendRequestReceived.Raise(asked.fromUserId, asked.fromUsername); });
  dispatcher.On<FriendRequestAccepted>(
      [this](const OfFriend& by) { OnFriendRequestAccepted.Raise(by.friendUserId, by.friendUsername); });
  dispatcher.On<FriendRequestDeclined>([this](const OfFriend& by) { OnFriendRequestDeclined.Raise(by.friendUserId); });
  dispatcher.On<FriendRemoved>([this](const OfFriend& gone) { OnFriendRemoved.Raise(gone.friendUserId); });
  dispatcher.On<FriendOnline>(
      [this](const OfFriend& come) { OnFriendOnline.Raise(come.friendUserId, come.friendUsername); });
  dispatcher.On<FriendOffline>([this](const OfFriend& gone) { OnFriendOffline.Raise(gone.friendUserId); });
  dispatcher.On<SearchPlayerResult>([this](const SearchPlayerResult& player) {
    OnSearchPlayerResult.Raise(player.found, player.username, OrEmpty(player.targetUserId), player.isOnline);
  });

  dispatcher.On<ChatMessageSent>([this](const ChatMessageSent& sent) { Take(sent); });
  dispatcher.On<ChatMessageReceived>([this](const ChatMessageReceived& chat) {
    // Stored before the event, so that a line written in response is stamped with this message.
    _lastMessages[chat.fromUserId] = chat.messageId;
    OnChatMessageReceived.Raise(chat.fromUserId, chat.fromUsername, chat.messageId, chat.content, chat.sentAt);
  });
  dispatcher.On<ChatHistory>([this](const ChatHistory& history) {
    // Must come before the event: it settles which waiting lines the history already holds. A
    // screen that shows the history together with `UnsentTo` would otherwise show such a line
    // twice.
    SendUnknown(history);
    OnChatHistoryReceived.Raise(history.friendUserId, history.messages, history.hasMore);
  });
  dispatcher.On<ChatReadConfirmed>([this](const auto& chat) { OnChatReadConfirmed.Raise(chat.friendUserId); });
}

void FriendsChannel::SearchPlayer(const Text& username) {
  _server.SendMessage("searchPlayer", {{"username", username}});
}

void FriendsChannel::GetFriendsList() { _server.SendMessage("getFriendsList"); }

void FriendsChannel::SendFriendRequest(const Text& targetUserId) {
  _server.SendMessage("sendFriendRequest", {{"targetUserId", targetUserId}});
}

void FriendsChannel::RespondFriendRequest(const std::string& fromUserId, bool accept) {
  _replies.Send({.fromUserId = fromUserId, .accept = accept});
}

void FriendsChannel::RemoveFriend(const Text& friendUserId) {
  _server.SendMessage("removeFriend", {{"friendUserId", friendUserId}});
}

void FriendsChannel::GetChatHistory(const Text& friendUserId, int limit, const Text& beforeMessageId) {
  // Without `beforeMessageId` this asks for the latest page, which is what `AskWhatIsKnown` relies
  // on.
  _server.SendMessage("getChatHistory",
                      {{"friendUserId", friendUserId}, {"limit", limit}, {"beforeMessageId", beforeMessageId}});
}

void FriendsChannel::MarkChatRead(const Text& friendUserId) {
  _server.SendMessage("markChatRead", {{"friendUserId", friendUserId}});
}

// --- what the player writes -----------------------------------------------------------------------------

void FriendsChannel::SendChatMessage(const std::string& friendUserId, const std::string& content) {
  // For a friend without a known message the lookup adds an empty entry. The line's `after` is
  // then empty, and `SendUnknown` goes by `when` instead.
  _lines.Send({.friendUserId = friendUserId,
               .content = content,
               .after = _lastMessages[friendUserId],
               .when = ServerClock::NowUtc()});
}

std::vector<FriendsChannel::ChatLine> FriendsChannel::UnsentTo(const std::string& friendUserId) const {
  std::vector<ChatLine> lines = _lines.Own();
  std::erase_if(lines, [&](const ChatLine& line) { return line.friendUserId != friendUserId; });
  return lines;
}

// A line must not be said twice, and the answers name none.
void FriendsChannel::AskWhatIsKnown(const std::vector<ChatLine>& lines) {
  // Collects the friends without repeats: three lines to two friends ask for two histories.
  base::OrderedSet<> friends;
  for (const ChatLine& line : lines) friends.Add(line.friendUserId);
  for (const std::string& one : friends) GetChatHistory(one);
}

// Looks for the waiting lines in a page of history. Say the page is m5, m4, m3 and a line "hi" was
// written after m3. The search covers m5 and m4. If one of them is "hi" from this player, the line
// has arrived; if only the friend said "hi", it is sent. When nothing on the page counts as before
// the line, the whole page is searched.
void FriendsChannel::SendUnknown(const ChatHistory& page) {
  // A minute, in milliseconds. For a line written at 100,000, messages from before 40,000 are too
  // old to be it, while one at exactly 40,000 is still looked at.
  constexpr std::int64_t clocksDiffer = 60'000;
  std::vector<ChatMessageInfo> said = page.messages;  // the latest first
  auto isKnown = [&](const ChatLine& line) {
    auto isBefore = [&line](const ChatMessageInfo& message) {
      if (!line.after.empty()) return message.messageId == line.after;
      // A date that can't be read counts as the line's own time, so the message stays in the
      // search.
      return base::ParseDate(message.sentAt).value_or(line.when) < line.when - clocksDiffer;
    };
    auto before = std::ranges::find_if(said, isBefore);
    auto same = std::find_if(said.begin(), before, [&](const ChatMessageInfo& message) {
      return message.senderId == _server.UserId() && message.content == line.content;
    });
    if (same == before) return false;
    // `said` is a copy, so the page that listeners get keeps its text. If "ok" waits twice and the
    // history has it once, the first line takes that message and the second is sent.
    same->content.clear();  // for one line only
    return true;
  };
  // Lines to other friends are left for their own pages. This runs even for an empty page, where
  // no line is known.
  _lines.SendUnsent([&page](const ChatLine& line) { return line.friendUserId == page.friendUserId; }, isKnown);
  if (page.messages.empty()) return;
  // Moves on only from a page that holds the last known message, or when none is known. With m9
  // known, a page m12 to m8 makes it m12, while a page m4 to m1 from scrolling back leaves m9.
  std::string& last = _lastMessages[page.friendUserId];  // older pages don't hold it
  if (last.empty() || std::ranges::count(page.messages, last, &ChatMessageInfo::messageId))
    last = page.messages.front().messageId;
}

void FriendsChannel::Take(const ChatMessageSent& sent) {
  std::optional<ChatLine> line = _lines.TakeAnswer();  // answers keep the order of the requests
  // An answer with no line waiting for it changes nothing.
  if (!line) return;
  // A refused line is handed over whole, so a listener still has its text. The last known message
  // stays as it was.
  if (!sent.success) return OnChatMessageRefused.Raise(*line, OrEmpty(sent.error));
  _lastMessages[line->friendUserId] = OrEmpty(sent.messageId);
  // Friend, sender and text come from the waiting line; the answer adds the message id and the
  // time.
  OnChatMessageSent.Raise(line->friendUserId,
                          {OrEmpty(sent.messageId), line->userId, line->content, OrEmpty(sent.sentAt)});
}

void FriendsChannel::SendInvite(const Text& targetUserId) {
  _server.SendMessage("sendInvite", {{"targetUserId", targetUserId}});
}

void FriendsChannel::RespondInvite(const Text& lobbyId, const Text& fromUserId, bool accept) {
  _server.SendMessage("respondInvite", {{"lobbyId", lobbyId}, {"fromUserId", fromUserId}, {"accept", accept}});
}

}  // namespace net
