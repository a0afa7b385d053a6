#pragma once
// Solo tower defence: keeps the hardest tier that a player has won on each level, and hands out what first wins bring.
// Levels are played on the player's device, so a win is taken on trust; each reward is given once.

#include "server/desk_parts.h"
#include "server/players/user.h"

namespace server {

class CourseDesk {
 public:
  explicit CourseDesk(const DeskParts& parts);

 private:
  void KeepWin(User& user, const std::string& levelId, int difficulty);
  void Claim(User user, const std::string& levelId, int tier);

  DeskParts _parts;
};

}  // namespace server
