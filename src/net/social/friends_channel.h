#pragma once
// Friends, their messages, and finding players by name.

#include <map>

#include "base/event.h"
#include "net/connection/until_answered.h"
#include "net/wire/social_records.h"

namespace net {

class FriendsChannel {
 public:
  struct ChatLine {  // on its way to the server
    std::string userId, friendUserId, content;
    std::string after;      // the last message that was known before it
    std::int64_t when = 0;  // in Unix milliseconds, by the server's clock
    FIELDS(ChatLine, userId, friendUserId, content, after, when)
  };

  FriendsChannel(const Sender& sender, Dispatcher& dispatcher);

  void SearchPlayer(const Text& username);
  void GetFriendsList();
  void SendFriendRequest(const Text& targetUserId);
  void RespondFriendRequest(const std::string& fromUserId, bool accept);  // now, or after a break
  void RemoveFriend(const Text& friendUserId);

  void SendChatMessage(const std::string& friendUserId, const std::string& content);  // now, or after a break
  std::vector<ChatLine> UnsentTo(const std::string& friendUserId) const;
  void GetChatHistory(const Text& friendUserId, int limit = 30, const Text& beforeMessageId = {});
  void MarkChatRead(const Text& friendUserId);

  void Forget() { _lastMessages.clear(); }  // the player has left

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

  base::Event<Id /*friendUserId*/, const ChatMessageInfo&> OnChatMessageSent;
  base::Event<const ChatLine&, Id /*error*/> OnChatMessageRefused;
  base::Event<Id /*fromUserId*/, Id /*fromUsername*/, Id /*messageId*/, Id /*content*/, Id /*sentAt*/>
      OnChatMessageReceived;
  base::Event<Id /*friendUserId*/, const std::vector<ChatMessageInfo>&, bool /*hasMore*/> OnChatHistoryReceived;
  base::Event<Id /*friendUserId*/> OnChatReadConfirmed;

 private:
  struct Reply {  // to a request
    std::string userId, fromUserId;
    bool accept = false;
    FIELDS(Reply, userId, fromUserId, accept)
  };

  void ListenTo(Dispatcher& dispatcher);
  void AskWhatIsKnown(const std::vector<ChatLine>& lines);
  void SendUnknown(const ChatHistory& page);
  void Take(const ChatMessageSent& sent);

  Connection& _server;
  UntilAnswered<ChatLine> _lines;
  UntilAnswered<Reply> _replies;
  std::map<std::string, std::string> _lastMessages;  // by friend
};

}  // namespace net
