#include "net/social/friends_channel.h"

#include "net/connection/dispatcher.h"

namespace net {

FriendsChannel::FriendsChannel(Connection& server, Dispatcher& dispatcher) : _server(server) {
  ListenTo(dispatcher);
}

void FriendsChannel::ListenTo(Dispatcher& dispatcher) {
  dispatcher.On<FriendsList>([this](const FriendsList& list) {
    OnFriendsListReceived.Raise(list.friends, list.pendingRequests, list.sentRequests);
  });
  dispatcher.On<FriendRequestResponded>([](const auto&) {});  // the list is asked for anew anyway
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

  dispatcher.On<ChatMessageSent>([this](const ChatMessageSent& sent) {
    OnChatMessageSent.Raise(sent.success, OrEmpty(sent.messageId), OrEmpty(sent.sentAt), OrEmpty(sent.error));
  });
  dispatcher.On<ChatMessageReceived>([this](const ChatMessageReceived& chat) {
    OnChatMessageReceived.Raise(chat.fromUserId, chat.fromUsername, chat.messageId, chat.content, chat.sentAt);
  });
  dispatcher.On<ChatHistory>([this](const ChatHistory& history) {
    OnChatHistoryReceived.Raise(history.friendUserId, history.messages, history.hasMore);
  });
  dispatcher.On<ChatReadConfirmed>([this](const auto& chat) { OnChatReadConfirmed.Raise(chat.friendUserId); });
}

void FriendsChannel::SearchPlayer(const Text& username) {
  _server.SendMessage("searchPlayer", {{"username", username}});
}

void FriendsChannel::GetFriendsList() {
  _server.SendMessage("getFriendsList");
}

void FriendsChannel::SendFriendRequest(const Text& targetUserId) {
  _server.SendMessage("sendFriendRequest", {{"targetUserId", targetUserId}});
}

void FriendsChannel::RespondFriendRequest(const Text& fromUserId, bool accept) {
  _server.SendMessage("respondFriendRequest", {{"fromUserId", fromUserId}, {"accept", accept}});
}

void FriendsChannel::RemoveFriend(const Text& friendUserId) {
  _server.SendMessage("removeFriend", {{"friendUserId", friendUserId}});
}

void FriendsChannel::SendChatMessage(const Text& friendUserId, const Text& content) {
  _server.SendMessage("sendChatMessage", {{"friendUserId", friendUserId}, {"content", content}});
}

void FriendsChannel::GetChatHistory(const Text& friendUserId, int limit, const Text& beforeMessageId) {
  _server.SendMessage("getChatHistory",
                      {{"friendUserId", friendUserId}, {"limit", limit}, {"beforeMessageId", beforeMessageId}});
}

void FriendsChannel::MarkChatRead(const Text& friendUserId) {
  _server.SendMessage("markChatRead", {{"friendUserId", friendUserId}});
}

void FriendsChannel::SendInvite(const Text& targetUserId) {
  _server.SendMessage("sendInvite", {{"targetUserId", targetUserId}});
}

void FriendsChannel::RespondInvite(const Text& lobbyId, const Text& fromUserId, bool accept) {
  _server.SendMessage("respondInvite", {{"lobbyId", lobbyId}, {"fromUserId", fromUserId}, {"accept", accept}});
}

}  // namespace net
