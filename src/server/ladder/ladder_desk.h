#pragma once
// Shows the ladder, page by page, with its season, and hands out the rewards of closed seasons.

#include "server/desk_parts.h"
#include "server/ladder/seasons.h"

namespace server {

class LadderDesk {
 public:
  struct Parts : DeskParts {
    Careers& careers;
    LadderStandings& standings;
  };
  explicit LadderDesk(const Parts& parts);

  void AddCrowd(int count);  // made-up players with looks and ratings, who never sign in

  Seasons seasons;

 private:
  struct Request;
  void Answer(const UserId& sender, const Request& ask);
  void TellLadder(const UserId& sender);
  void TellPage(const UserId& sender, const Request& ask);
  void Claim(const UserId& sender, const std::string& seasonId);

  Parts _parts;
};

}  // namespace server
