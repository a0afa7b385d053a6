#pragma once
// Plays resolved turns on the board, one after another, and takes over the state that each of them leads to.

#include <deque>

#include "core/model/turn_events.h"
#include "match/orchestration/match_session.h"

namespace match {

class MatchClock;
class ResolutionSpeed;

class TurnPlayback {
 public:
  TurnPlayback(MatchSession& match, ResolutionSpeed& speed, MatchClock& clock)
      : _match(match), _speed(speed), _clock(clock) {}

  void OnTurnResult(core::TurnResult result);  // plays it, or lets it wait for those before it
  bool IsPlaybackBusy() const { return _match.IsResolving || !_waiting.empty() || (hasMoreTurns && hasMoreTurns()); }
  void Reset();  // drops what waits

  Sequence PlayTurnResultAndUpdate(core::TurnResult result);
  // Its two halves, for matches that have an end of their own.
  Sequence PlayTurn(core::TurnResult result, float speed);
  void PrepareNextTurn();
  // Waits for the banner of the phase, then for the end of the animation or whoever stops it.
  Sequence PlayEventsGuarded(core::TurnEvents events, float skipUntilWall = 0);
  void ForceApplyServerState(GameState state, bool skipGround = false);

  bool CanReplayLastTurn() const;
  Sequence ReplayLastTurn();

  base::Event<> OnTurnPlayed;  // also the one that decides the match

  std::function<void(Name winnerId)> onDecided;
  std::function<bool()> hasMoreTurns;  // that wait elsewhere

 private:
  Sequence PlayerResultPump();
  void CompleteReceived(GameState& state) const;

  MatchSession& _match;
  ResolutionSpeed& _speed;
  MatchClock& _clock;
  std::deque<core::TurnResult> _waiting;
  engine::SequenceHandle _pump;
  std::optional<GameState> _stateBeforeLastTurn;
};

}  // namespace match
