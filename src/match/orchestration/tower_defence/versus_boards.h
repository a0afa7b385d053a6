#pragma once
// Tower-defence versus has a board for each player, and the screen shows one of them: it is the current state.

#include "core/model/multiboard_state.h"
#include "match/orchestration/match_session.h"

namespace match {

class TurnPlayback;

class VersusBoards {
 public:
  VersusBoards(MatchSession& match, TurnPlayback& playback) : _match(match), _playback(playback) {}

  void ViewBoard(Name playerId);
  void ReturnToOwnBoard();
  void OnOnlineBoardViewReceived(Name targetPlayerId, const base::Shared<GameState>& board);

  // Makes it the current state, if there is one. The own board gets the player's real id.
  bool Take(const core::MultiboardGameState& boards, Name playerId);
  void Show(Name playerId);  // as it is now
  // As the player knows them: until a turn was played, nothing tells what comes of it. None in other modes.
  const core::MultiboardGameState* Known() const { return (_before ? _before : _match.MultiboardState).get(); }

  // Plays what leads from `before` to the present boards, on whichever board is looked at. All run on one clock.
  Sequence Play(base::Shared<core::MultiboardGameState> before, base::Shared<core::MultiboardTurnResult> result);
  void Forget();

 private:
  void Look(Name playerId);
  void StartBoardResolutionAnimation(Name playerId);
  Sequence BoardResolutionAnimation(Name playerId, float skipUntilWall);

  MatchSession& _match;
  TurnPlayback& _playback;
  base::Shared<core::MultiboardGameState> _before;
  base::Shared<core::MultiboardTurnResult> _active;
  engine::SequenceHandle _animation;
  std::optional<double> _startedAt;  // real time
};

}  // namespace match
