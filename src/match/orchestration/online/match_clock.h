#pragma once
// The server's clock, and when the current turn ends on it. Times are Unix milliseconds.

#include "match/orchestration/match_session.h"

namespace match {

class MatchClock {
 public:
  explicit MatchClock(MatchSession& match) : _match(match) {}

  std::int64_t ServerTimeOffsetMs = 0;  // to be added to the local time
  std::int64_t ServerNowUtc() const;

  void UpdateServerTimeOffset(std::int64_t serverNowUtc);
  void OnServerTimerStarted(int turn, std::int64_t deadlineUtc, std::int64_t serverNowUtc);
  void OnServerTimerSync(int turn, std::int64_t deadlineUtc, std::int64_t serverNowUtc);
  void ApplyCachedTimerDeadline(GameState& state) const;  // a state may come without the deadline of its turn

  // Spectators see earlier turns than the one whose time runs.
  int SpectatorDeadlineTurn = -1;
  std::int64_t SpectatorDeadlineUtc = 0;
  void SetSpectatorDeadline(int turn, std::int64_t deadlineUtc);

 private:
  void Cache(int turn, std::int64_t deadlineUtc);
  MatchSession& _match;
  int _cachedTurn = -1;
  std::int64_t _cachedDeadlineUtc = 0;
};

}  // namespace match
