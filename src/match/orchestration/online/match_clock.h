#pragma once
// When the current turn ends on the server's clock. Times are Unix milliseconds.

#include "match/orchestration/match_session.h"
#include "net/connection/server_clock.h"

namespace match {

class MatchClock {
 public:
  explicit MatchClock(MatchSession& match) : _match(match) {}

  static std::int64_t ServerNowUtc() { return net::ServerClock::NowUtc(); }

  void OnServerTimerStarted(int turn, std::int64_t deadlineUtc);
  void OnServerTimerSync(int turn, std::int64_t deadlineUtc);
  // A state may come without the deadline of its turn, or after it. For single boards and those of versus.
  template <class State>
  void ApplyCachedTimerDeadline(State& state) const {
    if (state.TurnDeadlineUtc < 1 && state.TurnNumber == _cachedTurn) state.TurnDeadlineUtc = _cachedDeadlineUtc;
  }
  void ForgetCachedTimer() { Cache(-1, 0); }  // it is of another game

  // Spectators see earlier turns than the one whose time runs.
  int SpectatorDeadlineTurn = -1;
  std::int64_t SpectatorDeadlineUtc = 0;
  void SetSpectatorDeadline(int turn, std::int64_t deadlineUtc);

 private:
  void Cache(int turn, std::int64_t deadlineUtc);
  bool IsOutOfDate(int turn) const;
  void WriteDeadline(std::int64_t deadlineUtc);
  MatchSession& _match;
  int _cachedTurn = -1;
  std::int64_t _cachedDeadlineUtc = 0;
};

}  // namespace match
