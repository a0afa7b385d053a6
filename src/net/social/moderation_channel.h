#pragma once
// Reports about players and what they write, and appeals against bans. While not connected both fail at once with
// "offline".

#include "base/event.h"
#include "net/connection/connection.h"
#include "net/wire/absent.h"

namespace net {

struct Report {
  Text kind;    // "chat", "player", "puzzle" or "comment"
  Text reason;  // "name", "insult", "cheat", "spam" or "other"
  std::string note;
  std::string targetUserId;
  std::string puzzleId;
  std::string messageId;
};

class ModerationChannel {
 public:
  ModerationChannel(Connection& server, Dispatcher& dispatcher);

  void SendReport(const Report& report);
  void SendBanAppeal(const std::string& text, const std::string& contact);

  base::Event<bool /*success*/, const std::string& /*error*/> OnReportResult, OnAppealResult;

 private:
  Connection& _server;
};

}  // namespace net
