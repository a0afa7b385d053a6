/*
 * Puts one board of the multiboard state on screen by copying it into the session's current state,
 * and plays a resolved turn on whichever board is being looked at. Every change of board goes
 * through Look, which draws the board as it stands now or, while Play has a result active,
 * restarts that result's animation on the newly chosen board. Those restarts share one start time,
 * so a change of board joins the turn at its present moment. Take does the copying and patching
 * for both paths.
 */
#include "match/orchestration/tower_defence/versus_boards.h"

#include "base/log.h"
#include "base/text.h"
#include "core/rules/energy_tiles.h"
#include "match/orchestration/online/id_mapping.h"
#include "match/orchestration/online/received_state.h"
#include "match/orchestration/planning/shown_plan.h"
#include "match/orchestration/turns/turn_playback.h"
#include "match/playback/animation_player.h"

namespace match {

// --- which one is looked at -------------------------------------------------------------------------------------

void VersusBoards::ViewBoard(Name playerId) {
  if (!_match.MultiboardState || !_match.MultiboardState->Boards.Contains(playerId)) return;
  Look(playerId);
  base::LogInfo(base::Format("[TDMulti] Viewing board {0}of {1}", _active ? "(mid-resolution) " : "", playerId));
}

void VersusBoards::ReturnToOwnBoard() {
  if (!_match.MultiboardState) return;
  Look(_match.TDMultiUserId());
  base::LogInfo(base::Format("[TDMulti] Returned to own board{0}", _active ? " (mid-resolution)" : ""));
}

void VersusBoards::Look(Name playerId) {
  // The own board is recorded as an empty name, so viewedPlayerId holds a value only while
  // somebody else's board is shown.
  _match.viewedPlayerId = playerId == _match.TDMultiUserId() ? Name() : playerId;
  if (_active) {
    StartBoardResolutionAnimation(playerId);
  } else {
    Show(playerId);
    ShowPlan(_match);
  }
  _match.OnBoardViewed.Raise(playerId);
}

void VersusBoards::OnOnlineBoardViewReceived(Name targetPlayerId, const base::Shared<GameState>& board) {
  // A board whose GameId differs from the running match is dropped before it can get among the
  // stored boards.
  if (!board || !_match.MultiboardState || _match.MultiboardState->GameId != board->GameId) return;
  _match.MultiboardState.Edit().Boards[targetPlayerId] = *board;
  Look(targetPlayerId);
  base::LogInfo("[TDMulti Online] Viewing board of " + targetPlayerId.String());
}

bool VersusBoards::Take(const core::MultiboardGameState& boards, Name playerId) {
  const GameState* stored = boards.Boards.Find(playerId);
  if (!stored) return false;
  // The fixes below work on a copy, so the stored board keeps its ids and can be taken again.
  GameState board = *stored;
  if (playerId == _match.TDMultiUserId()) {
    RemapBoardPlayerIds(board, "player1", playerId);
    RestorePawnSkins(board, _match);
  }
  RestorePawnSpells(board);
  UseMapOfScene(board, _match);
  core::SpawnEnergyPickups(board);
  // A duration below 1 counts as not set: 0 becomes 45 seconds, while 30 stays 30.
  board.TurnDurationSeconds = boards.TurnDurationSeconds < 1 ? 45 : boards.TurnDurationSeconds;
  board.NoTurnLimit = boards.NoTurnLimit;
  board.TurnDeadlineUtc = boards.TurnDeadlineUtc;
  _match.SetCurrentState(std::move(board));
  return true;
}

void VersusBoards::Show(Name playerId) {
  Take(*_match.MultiboardState, playerId);
  _match.DrawBoard();
}

// --- while a turn is played -------------------------------------------------------------------------------------

Sequence VersusBoards::Play(base::Shared<core::MultiboardGameState> before,
                            base::Shared<core::MultiboardTurnResult> result) {
  _before = std::move(before);
  _active = std::move(result);
  bool canBeSeen = _active->BoardResults.Contains(_match.ViewingPlayerId());  // the server tells only the own turn
  canBeSeen ? StartBoardResolutionAnimation(_match.ViewingPlayerId()) : ReturnToOwnBoard();
  // The condition reads the member and not a copy of the handle, so when a change of board
  // replaces the animation, the wait goes on with the new one.
  co_await engine::Until([this] { return !_animation.IsRunning(); });
  Forget();
}

void VersusBoards::Forget() {
  _animation.Stop();
  _before.reset();
  _active.reset();
  _startedAt.reset();
}

void VersusBoards::StartBoardResolutionAnimation(Name playerId) {
  // Real time is not affected by the time scale. The first start passes 0; a change of board 4
  // seconds later passes 4, and playback skips up to there.
  double now = engine::Time().realTime;
  if (!_startedAt) _startedAt = now;
  _animation.Stop();
  if (_match.animations) _match.animations->StopAllAnimations();
  _animation = _match.orchestrator.Start(BoardResolutionAnimation(playerId, static_cast<float>(now - *_startedAt)));
}

Sequence VersusBoards::BoardResolutionAnimation(Name playerId, float skipUntilWall) {
  Take(*_before, playerId);
  _match.DrawBoard();
  _match.HidePlans();
  const core::TurnResult* result = _active->BoardResults.Find(playerId);
  // Without events the board simply stays as it was before the turn, and the sequence ends at once
  // so that Play can finish.
  if (!result || result->Events.empty()) co_return;
  base::LogInfo(base::Format("[TDMulti] Animating board {0}: {1} events, skipUntil={2:F2}s.", playerId,
                             result->Events.size(), skipUntilWall));
  co_await _playback.PlayEventsGuarded(result->Events, skipUntilWall);
}

}  // namespace match
