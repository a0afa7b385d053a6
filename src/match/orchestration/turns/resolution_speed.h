#pragma once
// How fast turns are played: 1, 3 or 5 times as fast as they are made. Spectators choose for themselves.

#include "match/orchestration/match_session.h"

namespace match {

class ResolutionSpeed {
 public:
  static constexpr float Options[] = {1, 3, 5};
  explicit ResolutionSpeed(MatchSession& match) : _match(match) {}

  float PuzzleSpeedMultiplier() const { return Options[StoredIndex()]; }  // the player's choice
  float SpectatorResolutionSpeed() const { return Options[SpectatorIndex]; }
  int SpectatorIndex = 0;  // not stored
  bool IsCatchingUp = false;  // a spectator who is too many turns behind

  void CyclePuzzleSpeed();
  void AnnounceResolutionSpeed() const;         // to the server: both players of a duel see the same
  void ApplyLiveOnlineResolutionSpeed() const;  // while a turn is played
  void SkipResolution();
  bool WasSkipped = false;

  float SpeedOfNextTurn() const;  // 1: as made

 private:
  int StoredIndex() const;
  MatchSession& _match;
};

}  // namespace match
