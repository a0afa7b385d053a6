/*
 * Plain data for the social side: who is a friend, who has asked whom, what was written and how a
 * report or an appeal ended. Structs with a static `type` are whole messages; those without one
 * are parts, either held in a message's list or inherited by it. The booleans start as false, so
 * an answer that nobody has filled in reads as a failure or as not found. A new member also
 * belongs in its struct's FIELDS list.
 */
#pragma once
// Friends and their messages.

#include "base/descriptor.h"
#include "net/wire/absent.h"

namespace net {

struct FriendInfo {
  std::string userId;
  std::string username;
  std::string avatarId;
  bool isOnline = false;
  bool isInGame = false;
  // Moments in these records are strings, not the integer milliseconds of the tournament records,
  // so the two kinds can't be compared or subtracted without parsing.
  std::string acceptedAt;
  std::string lastReadAt;
  bool hasUnread = false;
  FIELDS(FriendInfo, userId, username, avatarId, isOnline, isInGame, acceptedAt, lastReadAt, hasUnread)
};

struct PendingRequestInfo {
  std::string fromUserId;
  std::string fromUsername;
  std::string fromAvatarId;
  std::string sentAt;
  FIELDS(PendingRequestInfo, fromUserId, fromUsername, fromAvatarId, sentAt)
};

// The mirror of PendingRequestInfo: there the other player asked, here the other player was asked.
// The prefix of the fields tells the two directions apart once both lists are in one FriendsList.
struct SentRequestInfo {
  std::string toUserId;
  std::string toUsername;
  std::string toAvatarId;
  std::string sentAt;
  FIELDS(SentRequestInfo, toUserId, toUsername, toAvatarId, sentAt)
};

struct ChatMessageInfo {
  std::string messageId;
  std::string senderId;
  std::string content;
  std::string sentAt;
  FIELDS(ChatMessageInfo, messageId, senderId, content, sentAt)
};

// --- friends ------------------------------------------------------------------------------------------

struct FriendsList {
  static constexpr std::string_view type = "friendsList";
  std::vector<FriendInfo> friends;
  std::vector<PendingRequestInfo> pendingRequests;
  std::vector<SentRequestInfo> sentRequests;
  FIELDS(FriendsList, friends, pendingRequests, sentRequests)
};

struct FriendRequestSent {
  static constexpr std::string_view type = "friendRequestSent";
  bool success = false;
  Text error;  // in the player's language
  std::string friendUserId;
  std::string friendUsername;
  FIELDS(FriendRequestSent, success, error, friendUserId, friendUsername)
};

struct FriendRequestReceived {
  static constexpr std::string_view type = "friendRequestReceived";
  std::string fromUserId;
  std::string fromUsername;
  FIELDS(FriendRequestReceived, fromUserId, fromUsername)
};

struct FriendRequestResponded {
  static constexpr std::string_view type = "friendRequestResponded";
  bool success = false;
  FIELDS(FriendRequestResponded, success)
};

// The shared body of five friend events. They add a `type` and no field list of their own, so they
// differ in nothing but that name; an event with more to say needs its own list of fields.
struct OfFriend {
  std::string friendUserId;
  std::string friendUsername;
  FIELDS(OfFriend, friendUserId, friendUsername)
};
struct FriendRequestAccepted : OfFriend {
  static constexpr std::string_view type = "friendRequestAccepted";
};
struct FriendRequestDeclined : OfFriend {
  static constexpr std::string_view type = "friendRequestDeclined";
};
struct FriendRemoved : OfFriend {
  static constexpr std::string_view type = "friendRemoved";
};
struct FriendOnline : OfFriend {
  static constexpr std::string_view type = "friendOnline";
};
struct FriendOffline : OfFriend {
  static constexpr std::string_view type = "friendOffline";
};

struct SearchPlayerResult {
  static constexpr std::string_view type = "searchPlayerResult";
  bool found = false;
  Text targetUserId;
  std::string username;
  bool isOnline = false;
  FIELDS(SearchPlayerResult, found, targetUserId, username, isOnline)
};

// --- chat ---------------------------------------------------------------------------------------------

struct ChatMessageSent {
  static constexpr std::string_view type = "chatMessageSent";
  bool success = false;
  // A code to compare against, unlike the error of FriendRequestSent, which is already text for
  // the player. The two can't be shown in the same way.
  Text error;  // "muted", "notFriends" or "empty"
  Text messageId;
  Text sentAt;
  FIELDS(ChatMessageSent, success, error, messageId, sentAt)
};

struct ChatMessageReceived {
  static constexpr std::string_view type = "chatMessageReceived";
  std::string fromUserId;
  std::string fromUsername;
  std::string content;
  std::string messageId;
  std::string sentAt;
  FIELDS(ChatMessageReceived, fromUserId, fromUsername, content, messageId, sentAt)
};

struct ChatHistory {
  static constexpr std::string_view type = "chatHistory";
  std::string friendUserId;
  // Messages sent at 1, 2 and 3 stand here as 3, 2, 1. Whoever shows them from top to bottom in
  // order of time has to walk the list backwards.
  std::vector<ChatMessageInfo> messages;  // the latest first
  bool hasMore = false;
  FIELDS(ChatHistory, friendUserId, messages, hasMore)
};

struct ChatReadConfirmed {
  static constexpr std::string_view type = "chatReadConfirmed";
  std::string friendUserId;
  FIELDS(ChatReadConfirmed, friendUserId)
};

// --- moderation ---------------------------------------------------------------------------------------

struct Verdict {
  bool success = false;
  Text error;
  FIELDS(Verdict, success, error)
};
struct ReportResult : Verdict {
  static constexpr std::string_view type = "reportResult";
};
struct AppealResult : Verdict {
  static constexpr std::string_view type = "appealResult";
};

}  // namespace net
