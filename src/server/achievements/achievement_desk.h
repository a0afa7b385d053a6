#pragma once
// Tells anybody any player's achievements, title and showcase, and takes a player's choice of the latter two.

#include "server/achievements/achievement_book.h"
#include "server/desk_parts.h"

namespace server {

class AchievementDesk {
 public:
  struct Parts : DeskParts {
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
