#pragma once
// Tells players their quests, and pays for those that they have completed.

#include "server/clock.h"
#include "server/players/user.h"

namespace server {

class Actions;
class Connections;
class Users;
struct Data;

class QuestDesk {
 public:
  struct Parts {
    Actions& actions;
    Clock& clock;
    Connections& connections;
    Users& users;
    const Data& data;
  };
  explicit QuestDesk(const Parts& parts);

 private:
  void Claim(User user, const std::string& questKey);
  void TellBalancesLater(const UserId& userId);

  Parts _parts;
  std::map<UserId, Clock::Timer> _lateBalances;
};

}  // namespace server
