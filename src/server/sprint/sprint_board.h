#pragma once
// The best sprint of every player. Of equal scores the earlier one ranks higher.

#include "base/event.h"
#include "core/model/server_records.h"
#include "net/wire/puzzle_records.h"
#include "server/players/user.h"

namespace server {

class Store;
class Users;

class SprintBoard {
 public:
  SprintBoard(Store& store, Users& users) : _store(store), _users(users) {}

  bool Enter(const UserId& user, int score, std::int64_t moment);  // whether it is the player's best
  // With the player's rank and the rows that matter to them: first, tenth, their own, and those around it.
  net::SprintStanding StandingOf(const UserId& user);

  base::Event<const UserId&, int /*score*/> bettered;

 private:
  Store& _store;
  Users& _users;
};

}  // namespace server
