#pragma once
// Shows a recorded match in the scene "Game", from one player's seat. Whoever steers it hands in turns and states.

#include "match/orchestration/match_session.h"

namespace match {

class OnlineMatch;
class ResolutionSpeed;
class Spectating;
class TurnPlayback;

class Replays {
 public:
  struct Parts {
    OnlineMatch& online;
    Spectating& spectating;
    TurnPlayback& playback;
    ResolutionSpeed& speed;
  };
  Replays(MatchSession& match, Parts parts) : _match(match), _parts(parts) {}

  void StartReplay(const GameState& start, Name viewerId);

  bool ReplayReady() const;
  bool ReplayBusy() const;
  void ReplayEnqueueTurn(core::TurnResult result);  // as the server sees it, like the next
  void ReplayJumpTo(GameState state);
  void StopReplayResolution();
  float ReplaySpeed() const;

  base::Event<> ReplayReachedEnd;

 private:
  void ConfigureReplayMirror(const GameState& state, Name viewerId);
  MatchSession& _match;
  const Parts _parts;
};

}  // namespace match
