#pragma once
// Keeps what a player wears, and shows it to those who wait in his lobby.

#include <functional>

#include "server/desk_parts.h"
#include "server/players/user.h"

namespace server {

class WardrobeDesk {
 public:
  explicit WardrobeDesk(const DeskParts& parts);

  std::function<void(const User&)> onDressed;

 private:
  DeskParts _parts;
};

}  // namespace server
