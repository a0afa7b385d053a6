#pragma once
// Tower-defence versus, against computer players on this device or on the server: its start and its turns.

#include <deque>

#include "content/tower_defence/td_versus.h"
#include "match/orchestration/tower_defence/versus_boards.h"

namespace match {

class MatchClock;
class MatchEnd;
class TurnPlanning;

class VersusFlow : public MatchFlow {
 public:
  struct Parts {
    TurnPlayback& playback;
    TurnPlanning& planning;
    MatchClock& clock;
    MatchEnd& ending;
  };
  VersusFlow(MatchSession& match, Parts parts)
      : MatchFlow(KindOf(GameMode::TDMultiplayer)), _match(match), _parts(parts), _boards(match, parts.playback) {}

  void StartTDMultiplayer(content::TDMultiplayerConfig config);
  // The server's game, until its scene is there. `main` stands in for an own board that is missing.
  void Join(base::Shared<core::MultiboardGameState> boards, const base::Shared<GameState>& main, Name userId);
  void ShowJoined();
  void TellPlanAgain();  // to a server that has forgotten it
  void Forget();

  void ResolveTurn() override;
  void ShowOwnBoard() override {
    if (_match.IsSpectating()) ReturnToOwnBoard();
  }
  void OnOnlineMultiboardTurnResult(core::MultiboardTurnResult result);
  bool HasWaitingTurns() const { return !_waiting.empty(); }

  void ViewBoard(Name playerId) { _boards.ViewBoard(playerId); }
  void ReturnToOwnBoard() { _boards.ReturnToOwnBoard(); }
  VersusBoards& boards() { return _boards; }

 private:
  void Enter(base::Shared<core::MultiboardGameState> boards, Name playerId);
  void TellWatched() const;
  void ShowTDMultiplayerUI();
  Sequence ResolveTurnWithDelay();
  Sequence PlayWaitingResults();
  Sequence PlayTDMultiplayerResult(core::MultiboardTurnResult result);
  bool IsOverForPlayer();
  void PrepareNextTurn();

  MatchSession& _match;
  const Parts _parts;
  VersusBoards _boards;
  std::optional<content::TDVersusTurns> _turns;  // of a game on this device
  std::deque<core::MultiboardTurnResult> _waiting;
  engine::SequenceHandle _pump;
};

}  // namespace match
