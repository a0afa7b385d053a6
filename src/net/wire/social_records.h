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

}  // namespace net
