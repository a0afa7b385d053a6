/*
 * Ends a match after its last turn, on the server's word, or when a player gives up. Unless the
 * player is sent back to the menu, these paths lead to OnGameOver, which raises the event for
 * listeners. The forfeit and server paths run as sequences that let the turn on the board play out
 * first, then check that the same game is still there. They share one Ending record, bound to a
 * game id, through which they see what another path has already done.
 */
#include "match/orchestration/ending/match_end.h"

#include <algorithm>

#include "base/log.h"
#include "core/model/multiboard_state.h"
#include "core/report/match_report_recorder.h"
#include "match/orchestration/history/turn_history_manager.h"
#include "match/orchestration/turns/turn_playback.h"
#include "net/match/match_channel.h"
#include "net/network_manager.h"

namespace match {

// A record of another game reads as a blank one, so marks of an earlier match don't show in this
// one.
const MatchEnd::Ending& MatchEnd::Now() const {
  static const Ending notYet;
  return _match.IsCurrentGame(_ending.gameId) ? _ending : notYet;
}

// Writing for a new game id starts a fresh record and drops the old marks. Needs a current state,
// which isn't checked here.
MatchEnd::Ending& MatchEnd::Now() {
  Name gameId = _match.CurrentState()->GameId;
  if (_ending.gameId != gameId) _ending = {.gameId = gameId};
  return _ending;
}

// A team result outranks the id: with WinnerTeamId 1, a local player of team 1 has won whatever
// winnerId says. The verdict goes into the log alone; listeners get winnerId.
void MatchEnd::OnGameOver(Name winnerId) {
  const core::Player* local = _match.GetLocalPlayer();
  const GameState* state = _match.CurrentState();
  bool isVictory = state && state->WinnerTeamId >= 0 ? local && local->TeamId == state->WinnerTeamId
                                                     : winnerId && winnerId == _match.localPlayerId;
  if (state) Now().isOver = true;
  core::MatchReportRecorder::TakeTime();
  base::LogInfo(isVictory ? "Victory!" : "Defeat!");
  _match.OnGameOverEvent.Raise(winnerId);
}

// A last turn that is still being played ends the match itself.
void MatchEnd::OnOnlineGameEnd(Name winnerId, Name forfeiterId) {
  if (!_match.CurrentState() || !_match.IsOnServer()) return;
  if (_match.isLiveSpectator) onStreamEnded();
  if (forfeiterId) _match.orchestrator.Start(PlayForfeitThenGameOver(winnerId, forfeiterId));
  else _match.orchestrator.Start(InvokeGameOverAfterResolution(winnerId));
}

Sequence MatchEnd::InvokeGameOverAfterResolution(Name winnerId) {
  Name gameId = _match.CurrentState()->GameId;
  co_await engine::Until([this] { return !_playback.IsPlaybackBusy(); });
  // The game is checked first because IsDecided reads the state unguarded. A last turn or a
  // forfeit that got here first announces the end itself.
  if (_match.IsCurrentGame(gameId) && !IsDecided() && !Now().isForfeit) OnGameOver(winnerId);
}

void MatchEnd::OnEndBeforeBoard(Name winnerId, Name forfeiterId) {
  Now().isBeforeBoard = true;
  OnOnlineGameEnd(winnerId, forfeiterId);
}

// InvokeGameOverAfterResolution ends a match without setting Phase, so isOver has to count as
// well.
bool MatchEnd::IsDecided() const { return _match.CurrentState()->Phase == core::GamePhase::Finished || Now().isOver; }

Sequence MatchEnd::PlayForfeitThenGameOver(Name winnerId, Name forfeiterId) {
  Name gameId = _match.CurrentState()->GameId;
  // Marked before the wait, so that the server's plain end and the fallback to the menu hold back
  // while the king has yet to fall.
  Now().isForfeit = true;
  co_await engine::Until([this] { return !_playback.IsPlaybackBusy(); });
  // If the turn just played decided the match, no king falls and forfeiterId stays empty, so
  // TurnOnShow treats it as a normal end.
  if (!_match.IsCurrentGame(gameId) || IsDecided()) co_return;
  Now().forfeiterId = forfeiterId;
  co_await PlayKingDeathResolution(forfeiterId);
  if (!_match.IsCurrentGame(gameId)) co_return;
  bool isLocal = forfeiterId == _match.localPlayerId || forfeiterId == _match.realUserId;
  Name winner = winnerId || !isLocal ? winnerId : OpponentIdForDefeatScreen();
  _match.State()->WinnerId = winner;
  _match.State()->Phase = core::GamePhase::Finished;
  OnGameOver(winner);
}

// A state counts the turns that are over, which the one in which somebody gives up never will be.
int MatchEnd::TurnOnShow() const {
  // With TurnNumber 4, a running match shows turn 5, and so does one given up during that turn; a
  // match decided by its turns shows 4, or 5 if LastTurnResult leads to state 5.
  int played = _match.CurrentState()->TurnNumber;
  bool isOver = _match.IsPuzzlePlayLocked || (IsDecided() && !ForfeiterId());
  if (!isOver) return played + 1;
  // While the last turn is shown once more, the state is the one before it. In a recorded match, which may be left out
  // up to its end, the turn that was played last is an older one.
  int playedLast = _match.LastTurnResult ? _match.LastTurnResult->NewState.TurnNumber : 0;
  return std::max({1, played, playedLast});
}

// --- giving up --------------------------------------------------------------------------------------------------

bool MatchEnd::CanForfeit() const {
  const GameState* state = _match.CurrentState();
  if (!state || _match.isLiveSpectator || Now().isAskedFor) return false;
  if (state->Phase == core::GamePhase::Draft || IsDecided()) return false;
  return _match.Kind().canBeGivenUp;
}

void MatchEnd::RequestForfeit() {
  if (!CanForfeit()) return;
  // Set before anything is sent or started, so a second request stops at CanForfeit.
  Now().isAskedFor = true;
  if (!_match.IsOnServer()) {
    _match.orchestrator.Start(PlayLocalForfeit());
    return;
  }
  net::NetworkManager& network = net::NetworkManager::Instance();
  network.match.ForfeitGame();
  // Without a connection no gameEnd will arrive, so there is nothing to wait for.
  if (!network.IsConnected()) return _match.ReturnToMainMenu();
  _match.orchestrator.Start(ForfeitFallbackToMenu(_match.CurrentState()->GameId));
}

Sequence MatchEnd::ForfeitFallbackToMenu(Name gameId) {
  co_await engine::RealSeconds(10);
  if (!_match.IsCurrentGame(gameId) || Now().isForfeit || IsDecided()) co_return;
  base::LogWarning("[Forfeit] No gameEnd from the server after 10 s — returning to menu.");
  _match.ReturnToMainMenu();
}

Sequence MatchEnd::PlayLocalForfeit() {
  Name gameId = _match.CurrentState()->GameId;
  Now().isForfeit = true;
  co_await engine::Until([this] { return !_match.IsResolving && !_match.TurnSubmitted; });
  if (!_match.IsCurrentGame(gameId) || IsDecided()) co_return;
  Now().forfeiterId = _match.localPlayerId;
  co_await PlayKingDeathResolution(_match.localPlayerId);
  if (!_match.IsCurrentGame(gameId)) co_return;
  _match.State()->Phase = core::GamePhase::Finished;
  if (_match.flow) _match.flow->GiveUp();
  OnGameOver(_match.IsTowerDefenseMode() ? Name() : OpponentIdForDefeatScreen());
}

Sequence MatchEnd::PlayKingDeathResolution(Name playerId) {
  if (_match.flow) _match.flow->ShowOwnBoard();
  const Pawn* king = _match.CurrentState()->GetKing(playerId);
  if (!king || !king->IsAlive) co_return;
  // The id outlives the playback, while the king's pointer may not: the state can be replaced
  // meanwhile, so the pawn is looked up again.
  Name kingId = king->Id;
  core::DeathEvent death;
  death.PawnId = kingId;
  death.DeathPosition = king->Position;
  core::TurnEvents events;
  events.push_back(std::make_shared<core::DeathEvent>(death));
  TurnHistoryManager::CancelReplayInScene();
  _match.IsResolving = true;
  _match.HidePlans();
  co_await _playback.PlayEventsGuarded(std::move(events));
  if (Pawn* fallen = _match.State() ? _match.State()->FindPawn(kingId) : nullptr) {
    fallen->IsAlive = false;
    fallen->Health = 0;
  }
  _match.DrawBoard();
  _match.IsResolving = false;
}

// Takes the first listed player who isn't the local one: with A, B, C and A local, that is B. A
// fixed word comes last, for a match that lists nobody else.
Name MatchEnd::OpponentIdForDefeatScreen() const {
  if (_match.MultiboardState)
    for (const core::TDPlayerState& player : _match.MultiboardState->Players)
      if (player.PlayerId != _match.TDMultiUserId()) return player.PlayerId;
  if (const GameState* state = _match.CurrentState())
    for (const core::Player& player : state->Players)
      if (player.Id != _match.localPlayerId) return player.Id;
  return "opponent";
}

}  // namespace match
