#pragma once
// Watching a match that others play. Turns are shown one after another, on request some turns behind, so that a caster
// can tell what will happen.

#include <deque>

#include "core/model/turn_result.h"
#include "match/orchestration/match_session.h"

namespace match {

class MatchClock;
class MatchEnd;
class ResolutionSpeed;
class TurnPlayback;

// The turns that a caster who came late has yet to see. They arrive before the match is on the board.
struct CastBacklog {
  // Takes the place of all turns of other games, and of an earlier copy.
  static void Keep(base::Name gameId, int turn, core::TurnResult result);
  static bool Has(base::Name gameId);
  static std::vector<core::TurnResult> Take(base::Name gameId);  // in their order, in the server's frame
  static void Clear();
};

class Spectating {
 public:
  static constexpr int CasterDelay = 2;  // turns
  struct Parts {
    MatchClock& clock;
    TurnPlayback& playback;
    ResolutionSpeed& speed;
    MatchEnd& ending;
  };
  Spectating(MatchSession& match, Parts parts) : _match(match), _parts(parts) {}

  void EnterLiveSpectator(GameState state, Name slot0PlayerId);
  void EnqueueSpectatorTurn(core::TurnResult result);  // turned into the view
  void AdoptCastBacklog();                             // puts it before the turns that wait
  void OnOnlineSpectateEnded(const std::string& reason, Name winnerId);
  void StreamEnded() { _hasStreamEnded = true; }
  void ResetSpectatorPlayback();
  void ToggleSpectatorCatchUp() { SpectatorDelayTurns = SpectatorDelayTurns < 1 ? CasterDelay : 0; }

  // What the server says of a player, also before the match is on the board.
  struct WatchedPlayer {
    bool isReady = false;
    std::int64_t awayUntilUtc = 0;  // 0 while the player is there
  };
  base::OrderedMap<WatchedPlayer, Name> Players;

  int SpectatorDelayTurns = 0;
  int SpectatorLiveTurnNumber() const;
  int SpectatorBufferedTurns() const { return static_cast<int>(_queue.size()); }
  int SpectatorTurnsReceived() const { return static_cast<int>(_arrivals.size()); }
  double SpectatorPrepShift(int turn) const;  // seconds between a turn's arrival and its playback
  // When to show what arrived then, after so many turns; none while that is not known.
  std::optional<double> TrySpectatorDisplayTime(int turnsReceived, double arrivedAt) const;

 private:
  struct SpectatorTurn {
    core::TurnResult Result;
    double ArrivedAt = 0;  // real seconds
  };
  void Append(SpectatorTurn turn);
  void StartPump();
  Sequence SpectatorTurnPump();
  bool IsNextTurnDue() const;

  MatchSession& _match;
  const Parts _parts;
  std::deque<SpectatorTurn> _queue;
  std::vector<double> _arrivals, _playStarts;  // of all turns so far
  base::OrderedMap<double, int> _shifts;       // by the turn that follows
  double _lastShift = 0;
  int _liveTurn = -1;
  bool _hasStreamEnded = false;
  engine::SequenceHandle _pump;
};

}  // namespace match
