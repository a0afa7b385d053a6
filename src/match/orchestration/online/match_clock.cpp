#include "match/orchestration/online/match_clock.h"

#include "base/clock.h"

namespace match {

std::int64_t MatchClock::ServerNowUtc() const { return base::UtcMilliseconds() + ServerTimeOffsetMs; }

void MatchClock::UpdateServerTimeOffset(std::int64_t serverNowUtc) {
  if (serverNowUtc > 0) ServerTimeOffsetMs = serverNowUtc - base::UtcMilliseconds();
}

void MatchClock::Cache(int turn, std::int64_t deadlineUtc) {
  _cachedTurn = turn;
  _cachedDeadlineUtc = deadlineUtc;
}

// The start of a timer may also say that the turn has no end.
void MatchClock::OnServerTimerStarted(int turn, std::int64_t deadlineUtc, std::int64_t serverNowUtc) {
  UpdateServerTimeOffset(serverNowUtc);
  if (_match.isLiveSpectator) return SetSpectatorDeadline(turn, deadlineUtc);
  if (_match.CurrentState() && turn < _match.CurrentState()->TurnNumber) return;
  if (deadlineUtc > 0) Cache(turn, deadlineUtc);
  if (_match.State()) _match.State()->TurnDeadlineUtc = deadlineUtc;
  _match.OnTimerStarted.Raise();
}

void MatchClock::OnServerTimerSync(int turn, std::int64_t deadlineUtc, std::int64_t serverNowUtc) {
  UpdateServerTimeOffset(serverNowUtc);
  if (deadlineUtc < 1) return;
  if (_match.isLiveSpectator) return SetSpectatorDeadline(turn, deadlineUtc);
  if (_match.CurrentState() && turn < _match.CurrentState()->TurnNumber) return;
  Cache(turn, deadlineUtc);
  if (_match.State()) _match.State()->TurnDeadlineUtc = deadlineUtc;
}

void MatchClock::ApplyCachedTimerDeadline(GameState& state) const {
  if (state.TurnDeadlineUtc < 1 && state.TurnNumber == _cachedTurn && _cachedDeadlineUtc > 0)
    state.TurnDeadlineUtc = _cachedDeadlineUtc;
}

void MatchClock::SetSpectatorDeadline(int turn, std::int64_t deadlineUtc) {
  if (deadlineUtc < 1 || turn < SpectatorDeadlineTurn) return;
  SpectatorDeadlineTurn = turn;
  SpectatorDeadlineUtc = deadlineUtc;
}

}  // namespace match
