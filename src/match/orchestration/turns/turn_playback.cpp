/*
 * Takes turn results one at a time, animates their events and then makes the result's final state
 * the current one. OnTurnResult queues a result, and a single pump passes each through
 * PlayTurnResultAndUpdate, which records it, plays it with PlayTurn and goes on to the next turn
 * or reports the decision. The animation is only for show: ForceApplyServerState sets the outcome
 * whether or not the events were played to their end. The state before each turn is kept so that
 * ReplayLastTurn can show it once more.
 */
#include "match/orchestration/turns/turn_playback.h"

#include "base/log.h"
#include "base/text.h"
#include "core/report/match_report_recorder.h"
#include "core/rules/energy_tiles.h"
#include "core/rules/win_conditions.h"
#include "match/orchestration/announcements/turn_announcement_controller.h"
#include "match/orchestration/online/match_clock.h"
#include "match/orchestration/online/received_state.h"
#include "match/orchestration/turns/resolution_speed.h"
#include "match/playback/animation_player.h"
#include "net/match/match_channel.h"
#include "net/network_manager.h"

namespace match {

// A sequence of its own, so the caller need not wait for the announcement. The turn number is
// passed by value and stays the same if the state changes meanwhile.
static Sequence SendAnimationDoneAfterAnnouncement(int turnNumber) {
  co_await TurnAnnouncementController::WhileHolding();
  net::NetworkManager::Instance().match.SendAnimationDone(turnNumber);
}

// --- results that come in ---------------------------------------------------------------------------------------

void TurnPlayback::OnTurnResult(core::TurnResult result) {
  _waiting.push_back(std::move(result));
  if (!_pump.IsRunning()) _pump = _match.orchestrator.Start(PlayerResultPump());
}

Sequence TurnPlayback::PlayerResultPump() {
  if (!_match.CurrentState()) co_return _waiting.clear();
  // Remembered because the match may change during the waits below; results still queued for the
  // old one are then dropped.
  Name gameId = _match.CurrentState()->GameId;
  while (!_waiting.empty()) {
    // PlayTurn can also be run from outside the pump, so a turn may be in progress here.
    co_await engine::Until([this] { return !_match.IsResolving; });
    if (!_match.IsCurrentGame(gameId)) co_return _waiting.clear();
    core::TurnResult result = std::move(_waiting.front());
    _waiting.pop_front();
    _match.OnPreTurnResolution.Raise(*_match.CurrentState());
    co_await PlayTurnResultAndUpdate(std::move(result));
  }
}

void TurnPlayback::Reset() {
  _waiting.clear();
  _pump.Stop();
  // Without this state CanReplayLastTurn is false, so no turn of the match before can be replayed.
  _stateBeforeLastTurn.reset();
}

// --- one turn ---------------------------------------------------------------------------------------------------

Sequence TurnPlayback::PlayTurnResultAndUpdate(core::TurnResult result) {
  // Recorded first, while the current state is still the one the turn started from.
  core::MatchReportRecorder::Record(*_match.CurrentState(), result);
  co_await PlayTurn(std::move(result), _speed.SpeedOfNextTurn());
  const core::TurnResult& played = *_match.LastTurnResult;
  // A winner, a winning team or a draw each decide the match; team 0 is a valid winner, and a
  // negative number means none.
  bool isDecided = played.WinnerId || played.NewState.WinnerTeamId >= 0 || played.NewState.IsDraw;
  // An endless kind goes on even after a decision, and PrepareNextTurn then has GoOnUndecided
  // treat the state.
  if (!isDecided || _match.Kind().isEndless) PrepareNextTurn();
  else if (onDecided) onDecided(played.WinnerId.value_or(Name()));
}

Sequence TurnPlayback::PlayTurn(core::TurnResult result, float speed) {
  // Has to be copied before ForceApplyServerState replaces the current state.
  _stateBeforeLastTurn = *_match.CurrentState();
  _match.LastTurnResult = std::move(result);
  // A skip holds for one turn only.
  _speed.WasSkipped = false;
  _match.IsResolving = true;
  _match.HidePlans();
  if (speed > 1) engine::SetTimeScale(speed);
  co_await PlayEventsGuarded(_match.LastTurnResult->Events);
  engine::SetTimeScale(1);
  // Sets the true outcome, however far the animation came. IsResolving is cleared only afterwards,
  // so whoever waits for it finds the final state.
  ForceApplyServerState(_match.LastTurnResult->NewState);
  _match.IsResolving = false;
  OnTurnPlayed.Raise();
}

void TurnPlayback::PrepareNextTurn() {
  GameState& state = *_match.State();
  // Works on the current state in place, before the action server is reset and the board is drawn.
  core::GoOnUndecided(state);
  if (_match.actionServer) _match.actionServer->Reset(_match.localPlayerId);
  _match.TurnSubmitted = false;
  core::SpawnEnergyPickups(state);
  _match.DrawBoard();
  const core::Player* local = _match.GetLocalPlayer();
  base::LogInfo(base::Format("Turn {0} complete - Your energy: {1}", state.TurnNumber, local ? local->Energy : 0));
  _match.OnTurnResolved.Raise();
  if (_match.IsOnlineMode() && !_match.isLiveSpectator)
    _match.orchestrator.Start(SendAnimationDoneAfterAnnouncement(_match.CurrentState()->TurnNumber));
}

Sequence TurnPlayback::PlayEventsGuarded(core::TurnEvents events, float skipUntilWall) {
  co_await TurnAnnouncementController::WhileHolding();
  Ref<AnimationPlayer> player = _match.animations;
  if (!player) co_return;
  // Noted before the start, so that a later change shows that the player was stopped from
  // elsewhere.
  int generation = player->StopGeneration;
  engine::SequenceHandle playing = player->Start(player->PlayEvents(std::move(events), skipUntilWall));
  // Three things end the wait: the sequence finishes, the player is gone, or its generation has
  // changed. Without the last two a stopped playback could hold up the turn forever.
  co_await engine::Until([player, playing, generation] {
    return !playing.IsRunning() || !player || player->StopGeneration != generation;
  });
  if (playing.WasStopped() || !player || player->StopGeneration != generation)
    base::LogWarning("[GameManager] Resolution playback was stopped externally - completing the turn without it.");
}

void TurnPlayback::ForceApplyServerState(GameState state, bool skipGround) {
  // A state that arrives without a map takes over the one in use.
  if (!state.Map && _match.CurrentState()) state.Map = _match.CurrentState()->Map;
  if (_match.IsOnlineMode()) CompleteReceived(state);
  UseMapOfScene(state, _match);
  _match.SetCurrentState(std::move(state));
  if (_match.actionServer) _match.actionServer->SetGameState(_match.CurrentState());
  _match.DrawBoard(skipGround);
}

void TurnPlayback::CompleteReceived(GameState& state) const {
  // Must run while the old state is still current, since it compares the state reached here with
  // the received one.
  if (_match.IsOnServer() && _match.CurrentState()) LogStateDrift(*_match.CurrentState(), state);
  RestorePawnSpells(state);
  RestorePawnSkins(state, _match);
  _clock.ApplyCachedTimerDeadline(state);
}

// --- once more --------------------------------------------------------------------------------------------------

bool TurnPlayback::CanReplayLastTurn() const {
  return _stateBeforeLastTurn && _match.LastTurnResult && !_match.LastTurnResult->Events.empty() && _match.animations &&
         !_match.IsResolving && !_match.isReplayingHistory;
}

Sequence TurnPlayback::ReplayLastTurn() {
  if (!CanReplayLastTurn()) co_return;
  // The present state is set aside and put back at the end, so a replay has no effect on the
  // match.
  GameState now = *_match.CurrentState();
  _match.isReplayingHistory = true;
  _match.SetCurrentState(*_stateBeforeLastTurn);
  _match.State()->Phase = now.Phase;  // a match that is over takes no more orders
  _match.animations->StopAllAnimations();
  _match.HidePlans();
  _match.DrawBoard();
  co_await engine::NextFrame();
  // The pace is the viewer's own choice even in a duel, since a replay runs on this device alone.
  engine::SetTimeScale(_match.isLiveSpectator ? _speed.SpectatorResolutionSpeed() : _speed.PuzzleSpeedMultiplier());
  if (_match.animations) _match.animations->SetReplayMode(true);
  co_await PlayEventsGuarded(_match.LastTurnResult->Events);
  if (_match.animations) _match.animations->SetReplayMode(false);
  engine::SetTimeScale(1);
  _match.SetCurrentState(std::move(now));
  // Cleared only once the present state is back, so nobody takes the replayed state for the real
  // one.
  _match.isReplayingHistory = false;
  _match.DrawBoard();
}

}  // namespace match
