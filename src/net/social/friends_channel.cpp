#include "net/social/friends_channel.h"

#include "net/connection/dispatcher.h"

namespace net {

FriendsChannel::FriendsChannel(Connection& server, Dispatcher& dispatcher) : _server(server) {
  ListenTo(dispatcher);
  ListenToChat(dispatcher);
}

// --- requests -----------------------------------------------------------------------------------------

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

// --- messages -----------------------------------------------------------------------------------------

void FriendsChannel::ListenTo(Dispatcher& dispatcher) {
  dispatcher.On("friendsList", [this](const ServerMessage& message) {
    OnFriendsListReceived.Raise(OrEmpty(message.friends), OrEmpty(message.pendingRequests),
                                OrEmpty(message.sentRequests));
  });
  dispatcher.On("friendRequestResponded", [](const ServerMessage&) {});  // the list is asked for anew anyway
  dispatcher.On("friendRequestSent", [this](const ServerMessage& message) {
    OnFriendRequestSent.Raise(message.success, OrEmpty(message.friendUserId), OrEmpty(message.friendUsername),
                              OrEmpty(message.error));
  });
  dispatcher.On("friendRequestReceived", [this](const ServerMessage& message) {
    OnFriendRequestReceived.Raise(OrEmpty(message.fromUserId), OrEmpty(message.fromUsername));
  });
  dispatcher.On("friendRequestAccepted", [this](const ServerMessage& message) {
    OnFriendRequestAccepted.Raise(OrEmpty(message.friendUserId), OrEmpty(message.friendUsername));
  });
  dispatcher.On("friendRequestDeclined",
                [this](const ServerMessage& message) { OnFriendRequestDeclined.Raise(OrEmpty(message.friendUserId)); });
  dispatcher.On("friendRemoved",
                [this](const ServerMessage& message) { OnFriendRemoved.Raise(OrEmpty(message.friendUserId)); });
  dispatcher.On("friendOnline", [this](const ServerMessage& message) {
    OnFriendOnline.Raise(OrEmpty(message.friendUserId), OrEmpty(message.friendUsername));
  });
  dispatcher.On("friendOffline",
                [this](const ServerMessage& message) { OnFriendOffline.Raise(OrEmpty(message.friendUserId)); });
  dispatcher.On("searchPlayerResult", [this](const ServerMessage& message) {
    OnSearchPlayerResult.Raise(message.found, OrEmpty(message.username), OrEmpty(message.targetUserId),
                               message.isOnline);
  });
}

void FriendsChannel::ListenToChat(Dispatcher& dispatcher) {
  dispatcher.On("chatMessageSent", [this](const ServerMessage& message) {
    OnChatMessageSent.Raise(message.success, OrEmpty(message.messageId), OrEmpty(message.sentAt),
                            OrEmpty(message.error));
  });
  dispatcher.On("chatMessageReceived", [this](const ServerMessage& message) {
    OnChatMessageReceived.Raise(OrEmpty(message.fromUserId), OrEmpty(message.fromUsername), OrEmpty(message.messageId),
                                OrEmpty(message.content), OrEmpty(message.sentAt));
  });
  dispatcher.On("chatHistory", [this](const ServerMessage& message) {
    OnChatHistoryReceived.Raise(OrEmpty(message.friendUserId), OrEmpty(message.messages), message.hasMore);
  });
  dispatcher.On("chatReadConfirmed",
                [this](const ServerMessage& message) { OnChatReadConfirmed.Raise(OrEmpty(message.friendUserId)); });
}

}  // namespace net
