#pragma once
// Answers what a client needs to start, and all about the player's own account.

#include "server/desk_parts.h"
#include "server/players/user.h"

namespace server {

class UserPool;

class AccountDesk {
 public:
  struct Parts : DeskParts {
    const UserPool& pool;
  };
  explicit AccountDesk(const Parts& parts);

 private:
  void AnswerStart();
  void AnswerNames();
  void AnswerGuests();
  void AnswerSteps();

  void TellProfile(const User& user);
  // With the name comes all that a new player has.
  void Name(User& user, const std::string& name);
  std::string WhyNot(const std::string& name, const UserId& forUser) const;
  std::string InventName() const;
  int GiveStarterGold(User& user) const;

  Parts _parts;
};

}  // namespace server
