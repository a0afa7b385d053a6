#pragma once
// Keeps reports and appeals for the moderators, and knows who may not play: banned accounts and blocked devices.

#include <functional>

#include "net/wire/account_records.h"
#include "net/wire/social_records.h"
#include "server/connections/packet.h"
#include "server/desk_parts.h"
#include "server/players/user.h"

namespace base {
class Json;
}

namespace server {

class ChatDesk;

class ModerationDesk {
 public:
  struct Parts : DeskParts {
    ChatDesk& chatDesk;
  };
  explicit ModerationDesk(const Parts& parts);

  // The name of a puzzle, or what an author has commented on it. Who keeps puzzles says it.
  std::function<std::optional<std::string>(const std::string& puzzleId, const UserId& author)> findPuzzleText;

  std::optional<net::AccountBanned> BanOf(const UserId& userId);  // of the account, or of the device that it is on
  void Block(const std::string& device, const Ban& ban);
  void UnblockAll();

  // A probe asks without a sign-in whether its device is blocked. Only then it is let in, and may appeal.
  bool AdmitProbe(ConnectionId id, const std::string& device);
  void HearProbe(ConnectionId id, const std::string& device, const base::Json& message);

  std::string Reports();  // a line each
  std::string Appeals();

 private:
  struct Report;
  struct Appeal;
  bool Holds(const std::optional<Ban>& ban) const;
  std::optional<net::AccountBanned> BlockOf(const std::string& device);
  std::string TakeReport(Report report);  // gives the answer's "error"
  std::optional<std::string> Evidence(const Report& report);
  net::AppealResult TakeAppeal(Appeal appeal, bool isBanned);

  Parts _parts;
};

}  // namespace server
