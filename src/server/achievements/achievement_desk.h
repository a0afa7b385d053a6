#pragma once
// Tells anybody any player's achievements, title and showcase, and takes a player's choice of the latter two.

#include "server/achievements/achievement_book.h"

namespace server {

class Actions;

class AchievementDesk {
 public:
  struct Parts {
    Actions& actions;
    Connections& connections;
    Users& users;
    AchievementBook& book;
  };
  explicit AchievementDesk(const Parts& parts);

 private:
  struct Request;
  void TellAchievements(const UserId& sender, const Request& ask);
  void TellDisplays(const UserId& sender, const Request& ask);
  void SetDisplay(const UserId& sender, const Request& ask);
  void TakeReport(const UserId& sender, const Request& ask);

  Parts _parts;
};

}  // namespace server
