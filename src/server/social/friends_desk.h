#pragma once
// Answers all about friends and requests, and tells friends who comes, goes and plays.

#include <set>

#include "server/clock.h"
#include "server/desk_parts.h"
#include "server/recent.h"
#include "server/social/circles.h"

namespace server {

class FriendsDesk {
 public:
  struct Parts : DeskParts {
    Circles& circles;
  };
  explicit FriendsDesk(const Parts& parts);

  void TellList(const UserId& userId);
  void Befriend(const UserId& one, const UserId& other);

  void Arrived(const UserId& userId);
  void Lost(const UserId& userId);
  void MatchesChanged();  // one begins or ends

 private:
  void Request(const UserId& sender, const UserId& target);
  std::string WhyNot(const User& sender, const User& target);
  void Respond(const UserId& sender, const UserId& asker, bool accept);
  template <class Message>
  void TellBoth(const UserId& one, const UserId& other);
  template <class Message>
  void Tell(const UserId& userId, const UserId& ofWhom);
  void TellWhoPlays();
  void TellNext();

  Parts _parts;
  Recent _declined{24 * 60 * 60'000};  // by who was refused, and by whom
  Recent _sent{60'000};
  std::map<UserId, bool> _isPlaying;  // of all who are there, as their friends know it
  std::set<UserId> _behind;           // who has yet to hear which friends play
  UserId _lastTold;
  Clock::Timer _looking, _telling;
};

}  // namespace server
