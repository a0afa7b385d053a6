#pragma once
// Seats in the stands of a tournament game: one for each who watches it. Players and watchers see who sits where, and
// the emotes of those who sit.

#include "server/connections/allowance.h"
#include "server/match/matches.h"

namespace server {

class Actions;

class SeatDesk {
 public:
  struct Parts {
    Actions& actions;
    Connections& connections;
    Clock& clock;
    Users& users;
    Matches& matches;
  };
  explicit SeatDesk(const Parts& parts);

 private:
  std::string GiveSeat(const UserId& watcher, const std::string& gameId, int seatIndex);  // gives why not, or nothing
  void Emote(const UserId& watcher, const std::string& gameId, const std::string& emoteId);
  Match& MatchSeenBy(const UserId& userId, const std::string& gameId);

  Parts _parts;
  std::map<UserId, Allowance> _emotes;
};

}  // namespace server
