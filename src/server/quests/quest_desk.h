#pragma once
// Tells players their quests, and pays for those that they have completed.

#include "server/clock.h"
#include "server/desk_parts.h"
#include "server/players/user.h"

namespace server {

class QuestDesk {
 public:
  explicit QuestDesk(const DeskParts& parts);

 private:
  void Claim(User user, const std::string& questKey);
  std::vector<core::QuestInfo> PayOverdue(User& user);
  void Give(User& user, const core::QuestInfo& quest);
  void TellBalancesLater(const UserId& userId);

  DeskParts _parts;
  std::map<UserId, Clock::Timer> _lateBalances;
};

}  // namespace server
