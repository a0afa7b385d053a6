#pragma once
// Seats in the stands of a tournament game: one for each who watches it. Players and watchers see who sits where, and
// the emotes of those who sit.

#include "server/desk_parts.h"
#include "server/match/matches.h"
#include "server/recent.h"

namespace server {

class SeatDesk {
 public:
  explicit SeatDesk(const DeskParts& parts);

 private:
  std::string GiveSeat(const UserId& watcher, const std::string& gameId, int seatIndex);  // gives why not, or nothing
  void Emote(const UserId& watcher, const std::string& gameId, const std::string& emoteId);
  Match& MatchSeenBy(const UserId& userId, const std::string& gameId);

  DeskParts _parts;
  std::map<UserId, Allowance> _emotes;
};

}  // namespace server
