/*
 * Holds at most one player at a time: the first to enter waits with a bot timer running, and a
 * different second player empties the place and starts a ranked match for both.
 */
#include "server/match/waiting_room.h"

#include "server/data.h"
#include "server/players/users.h"

namespace server {

void WaitingRoom::Enter(const UserId& userId) {
  if (_waiting == userId) return;
  if (!_waiting.empty()) {
    UserId first = std::exchange(_waiting, {});
    _bot.Stop();
    _parts.matches.Start({_parts.users.Get(first), _parts.users.Get(userId)}, {.type = core::MatchType::Ranked});
    return;
  }
  _waiting = userId;
  _bot = _parts.clock.In(_parts.waits.botForLonely, [this] { CallBot(_waiting); });
}

void WaitingRoom::Leave(const UserId& userId) {
  if (_waiting != userId) return;
  _waiting.clear();
  _bot.Stop();
}

bool WaitingRoom::CallBot(const UserId& userId) {
  // Also guards against an empty userId matching the empty place.
  if (_waiting.empty() || _waiting != userId) return false;
  User user = _parts.users.Get(userId);
  Leave(userId);
  _parts.matches.Start({user}, {});
  return true;
}

}  // namespace server
