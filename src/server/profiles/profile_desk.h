#pragma once
// Tells anybody what is public of any player: the profile, and the match history page by page.

#include "base/event.h"
#include "net/wire/profile_records.h"
#include "server/desk_parts.h"
#include "server/players/user.h"

namespace server {

class Careers;
class LadderStandings;

class ProfileDesk {
 public:
  struct Parts : DeskParts {
    Careers& careers;
    LadderStandings& standings;
  };
  explicit ProfileDesk(const Parts& parts);

  base::Event<net::PlayerProfileInfo&> telling;  // other desks add what they keep

 private:
  struct Request;
  void TellProfile(const UserId& sender, const UserId& userId);
  net::PlayerProfileInfo ProfileOf(const User& user);
  void AddCareer(net::PlayerProfileInfo& profile, const User& user);
  void AddRank(net::PlayerProfileInfo& profile);
  void TellHistory(const UserId& sender, const Request& ask);

  Parts _parts;
};

}  // namespace server
