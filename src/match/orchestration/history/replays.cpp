/*
 * Puts a recorded match on the board from the seat of one player and lets the caller feed it turns
 * or jump to a state. The start resets the session, marks it as replay and as spectated at once,
 * and gives the first state to the online flow, which holds it for the scene. What comes later is
 * turned by the mirror first; turns then join the spectator's queue, while a jump stops what is
 * playing and forces its state onto the board.
 */
#include "match/orchestration/history/replays.h"

#include "core/rules/energy_tiles.h"
#include "match/board/board_renderer.h"
#include "match/orchestration/online/online_match.h"
#include "match/orchestration/online/spectating.h"
#include "match/orchestration/turns/resolution_speed.h"
#include "match/orchestration/turns/turn_playback.h"
#include "match/playback/animation_player.h"

namespace match {

// --- the start --------------------------------------------------------------------------------------------------

void Replays::StartReplay(const GameState& start, Name viewerId) {
  StopReplayResolution();
  _match.ResetPerGameRuntimeState();
  _parts.spectating.Players.clear();
  // These flags and the mode come after the reset, so that it can't undo them.
  _match.isLiveSpectator = _match.IsReplay = true;
  _match.Run(GameMode::Online);
  _match.localPlayerId = viewerId;
  _parts.online.HoldForScene(start);
  ConfigureReplayMirror(start, viewerId);
  LoadGameScene();
}

void Replays::ConfigureReplayMirror(const GameState& state, Name viewerId) {
  const core::Player* viewer = state.GetPlayer(viewerId);
  // A viewer who isn't among the players gets the rotation of seat 0; without a map nothing is
  // rotated.
  _match.mirror = {.RotationSteps = state.Map ? state.Map->GetRotationSteps(viewer ? viewer->SlotIndex : 0) : 0,
                   .BoardWidth = state.Width(),
                   .BoardHeight = state.Height()};
}

// --- its turns --------------------------------------------------------------------------------------------------

bool Replays::ReplayReady() const {
  return _match.IsReplay && !_parts.online.HasPending() && _match.board && _match.CurrentState();
}

bool Replays::ReplayBusy() const { return _parts.playback.IsPlaybackBusy(); }

void Replays::ReplayEnqueueTurn(core::TurnResult result) {
  if (!_match.IsReplay) return;
  _match.mirror.MirrorTurnResultInPlace(result);
  _parts.spectating.EnqueueSpectatorTurn(std::move(result));
}

void Replays::ReplayJumpTo(GameState state) {
  if (!_match.IsReplay) return;
  StopReplayResolution();
  _match.mirror.MirrorGameStateInPlace(state);
  // A state without a map borrows that of the current one, which has to happen before the state is
  // moved away below.
  if (!state.Map && _match.CurrentState()) state.Map = _match.CurrentState()->Map;
  core::SpawnEnergyPickups(state);
  _parts.playback.ForceApplyServerState(std::move(state));
  _match.OnTurnResolved.Raise();
}

void Replays::StopReplayResolution() {
  _parts.spectating.ResetSpectatorPlayback();
  if (_match.animations) _match.animations->StopAllAnimations();
  if (_match.IsResolving) {
    _match.orchestrator.StopSequences();
    _match.IsResolving = _match.isReplayingHistory = false;
    _match.HidePlans();
  }
  engine::SetTimeScale(1);
}

float Replays::ReplaySpeed() const { return _parts.speed.SpectatorResolutionSpeed(); }

}  // namespace match
