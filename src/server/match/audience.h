#pragma once
// Who watches a duel. They see what neither side hides; casters see everything, and hold it back themselves.

#include <deque>
#include <map>

#include "core/model/turn_result.h"
#include "net/wire/match_records.h"
#include "server/match/duel.h"

namespace net {
struct Letter;
}

namespace server {

class Connections;

class Audience {
 public:
  enum class Role { Watcher, Caster };
  Audience(const Duel& duel, Connections& connections, const Clock& clock)
      : _duel(duel), _connections(connections), _clock(clock) {}

  void Admit(const UserId& userId, Role role);
  void Leave(const UserId& userId);
  bool Has(const UserId& userId) const { return _roles.contains(userId); }
  std::vector<UserId> WithPlayers() const;  // who may be in another match after the end

  // --- the stands ---
  bool TakeSeat(const User& watcher, int seatIndex);  // unless it is taken
  std::optional<int> SeatIndexOf(const UserId& userId) const;
  void ShowSeats(const UserId& userId) const;

  void Tell(const net::Letter& letter) const;
  void ShowLineUp() const;                // when the draft is complete
  void ShowPlan(const Seat& seat) const;   // after each change, to casters
  void ShowReady(const Seat& seat) const;  // to the others
  void ShowTurn(const core::GameState& before, const core::TurnResult& result);  // the duel's last one
  void Dismiss(const UserId& winnerId);

 private:
  static constexpr std::size_t casterDelay = 2;  // turns
  struct Turn {
    core::GameState before;
    core::TurnResult result;
  };
  void CatchUp(const UserId& caster) const;
  void ShowPlan(const UserId& caster, const Seat& seat) const;

  const Duel& _duel;
  Connections& _connections;
  const Clock& _clock;
  std::map<UserId, Role> _roles;
  bool _isDismissed = false;  // they still see the last turn and its emotes
  std::vector<net::SpectatorSeat> _stands;
  std::deque<Turn> _lastTurns;
};

}  // namespace server
