#include "match/orchestration/online/match_clock.h"

#include "core/model/multiboard_state.h"

namespace match {

void MatchClock::Cache(int turn, std::int64_t deadlineUtc) {
  _cachedTurn = turn;
  _cachedDeadlineUtc = deadlineUtc;
}

// The start of a timer may also say that the turn has no end.
void MatchClock::OnServerTimerStarted(int turn, std::int64_t deadlineUtc) {
  if (_match.isLiveSpectator) return SetSpectatorDeadline(turn, deadlineUtc);
  if (IsOutOfDate(turn)) return;
  if (deadlineUtc > 0) Cache(turn, deadlineUtc);
  WriteDeadline(deadlineUtc);
  _match.OnTimerStarted.Raise();
}

void MatchClock::OnServerTimerSync(int turn, std::int64_t deadlineUtc) {
  if (deadlineUtc < 1) return;
  if (_match.isLiveSpectator) return SetSpectatorDeadline(turn, deadlineUtc);
  if (IsOutOfDate(turn)) return;
  Cache(turn, deadlineUtc);
  WriteDeadline(deadlineUtc);
}

// That of a match which was left may still be on its way.
bool MatchClock::IsOutOfDate(int turn) const {
  return _match.CurrentState() && (!_match.IsOnServer() || turn < _match.CurrentState()->TurnNumber);
}

void MatchClock::WriteDeadline(std::int64_t deadlineUtc) {
  if (_match.State()) _match.State()->TurnDeadlineUtc = deadlineUtc;
  if (_match.MultiboardState) _match.MultiboardState.Edit().TurnDeadlineUtc = deadlineUtc;
}

void MatchClock::SetSpectatorDeadline(int turn, std::int64_t deadlineUtc) {
  if (deadlineUtc < 1 || turn < SpectatorDeadlineTurn) return;
  SpectatorDeadlineTurn = turn;
  SpectatorDeadlineUtc = deadlineUtc;
}

}  // namespace match
