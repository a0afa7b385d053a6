#pragma once
// What every desk works with. Those that need more add it.

namespace base {
class Random;
}

namespace server {

class Actions;
class Clock;
class Connections;
class Matches;
class Store;
class Users;
struct Data;

struct DeskParts {
  Actions& actions;
  Connections& connections;
  Store& store;
  Clock& clock;
  Users& users;
  Matches& matches;
  const Data& data;
  base::Random& random;
};

}  // namespace server
