#pragma once
// Friends, their messages, and finding players by name.

#include "base/event.h"
#include "net/connection/connection.h"
#include "net/wire/social_records.h"

namespace net {

class FriendsChannel {
 public:
  FriendsChannel(Connection& server, Dispatcher& dispatcher);

  void SearchPlayer(const Text& username);
  void GetFriendsList();
  void SendFriendRequest(const Text& targetUserId);
  void RespondFriendRequest(const Text& fromUserId, bool accept);
  void RemoveFriend(const Text& friendUserId);

  void SendChatMessage(const Text& friendUserId, const Text& content);
  void GetChatHistory(const Text& friendUserId, int limit = 30, const Text& beforeMessageId = {});
  void MarkChatRead(const Text& friendUserId);

  void SendInvite(const Text& targetUserId);  // these two are not the lobby's invitations; no screen sends them
  void RespondInvite(const Text& lobbyId, const Text& fromUserId, bool accept);

  using Id = const std::string&;
  base::Event<const std::vector<FriendInfo>&, const std::vector<PendingRequestInfo>&,
              const std::vector<SentRequestInfo>&>
      OnFriendsListReceived;
  base::Event<bool /*success*/, Id /*friendUserId*/, Id /*friendUsername*/, Id /*error*/> OnFriendRequestSent;
  base::Event<Id /*fromUserId*/, Id /*fromUsername*/> OnFriendRequestReceived;
  base::Event<Id /*friendUserId*/, Id /*friendUsername*/> OnFriendRequestAccepted;
  base::Event<Id /*friendUserId*/> OnFriendRequestDeclined, OnFriendRemoved;
  base::Event<Id /*friendUserId*/, Id /*friendUsername*/> OnFriendOnline;
  base::Event<Id /*friendUserId*/> OnFriendOffline;
  base::Event<bool /*found*/, Id /*username*/, Id /*userId*/, bool /*isOnline*/> OnSearchPlayerResult;

  base::Event<bool /*success*/, Id /*messageId*/, Id /*sentAt*/, Id /*error*/> OnChatMessageSent;
  base::Event<Id /*fromUserId*/, Id /*fromUsername*/, Id /*messageId*/, Id /*content*/, Id /*sentAt*/>
      OnChatMessageReceived;
  base::Event<Id /*friendUserId*/, const std::vector<ChatMessageInfo>&, bool /*hasMore*/> OnChatHistoryReceived;
  base::Event<Id /*friendUserId*/> OnChatReadConfirmed;

 private:
  void ListenTo(Dispatcher& dispatcher);

  Connection& _server;
};

}  // namespace net
