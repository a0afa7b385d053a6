#pragma once
// Players who want to play at once, against whoever comes next.

#include "server/match/matches.h"

namespace server {

class WaitingRoom {
 public:
  struct Parts {
    Clock& clock;
    Users& users;
    Matches& matches;
    const Waits& waits;
  };
  explicit WaitingRoom(Parts parts) : _parts(parts) {}

  void Enter(const UserId& userId);
  void Leave(const UserId& userId);
  bool CallBot(const UserId& userId);  // false for who doesn't wait

 private:
  Parts _parts;
  UserId _waiting;  // never two: they would play
  Clock::Timer _bot;
};

}  // namespace server
