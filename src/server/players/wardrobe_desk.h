#pragma once
// Keeps what a player wears, and shows it to those who wait in his lobby.

#include <functional>

#include "server/players/user.h"

namespace server {

class Actions;
class Connections;
class Users;
struct CommonItems;

class WardrobeDesk {
 public:
  struct Parts {
    Actions& actions;
    Connections& connections;
    Users& users;
    const CommonItems& common;
  };
  explicit WardrobeDesk(const Parts& parts);

  std::function<void(const User&)> onDressed;

 private:
  Parts _parts;
};

}  // namespace server
