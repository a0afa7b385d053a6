#pragma once
// Shows the ladder, page by page, with its season, and hands out the rewards of closed seasons.

#include "server/ladder/seasons.h"

namespace server {

class Actions;
class Connections;
struct Data;

class LadderDesk {
 public:
  struct Parts {
    Actions& actions;
    Connections& connections;
    Store& store;
    Clock& clock;
    Users& users;
    Careers& careers;
    LadderStandings& standings;
    const Data& data;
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
