/*
 * Runs a versus match from its entry to its end, with turns resolved on this device or received
 * from a server. Both kinds of match begin in Enter, which registers the flow with the session and
 * installs the boards. Local turns are computed by ResolveTurnWithDelay, while received ones queue
 * in _waiting and are taken by a single pump. Both end in PlayTDMultiplayerResult, which swaps in
 * the new boards, plays the turn through VersusBoards and then either ends the match or prepares
 * the next turn. _pump holds the running sequence in both cases, so Forget can stop it.
 */
#include "match/orchestration/tower_defence/versus_flow.h"

#include "account/cognito_auth_service.h"
#include "base/log.h"
#include "base/text.h"
#include "content/catalogues.h"
#include "match/board/ground/map_manager.h"
#include "match/orchestration/ending/match_end.h"
#include "match/orchestration/online/id_mapping.h"
#include "match/orchestration/online/match_clock.h"
#include "match/orchestration/online/received_state.h"
#include "match/orchestration/planning/remote_action_server.h"
#include "match/orchestration/planning/turn_planning.h"
#include "match/orchestration/preloading.h"
#include "match/orchestration/solo/local_turns.h"
#include "match/orchestration/tower_defence/cosmetic_correction.h"
#include "match/orchestration/tower_defence/destroyed_tiles.h"
#include "match/orchestration/turns/turn_playback.h"
#include "net/match/match_channel.h"
#include "net/network_manager.h"

namespace match {

using base::Format, base::LogInfo;

namespace {

std::string OwnersOfBoards(const core::MultiboardTurnResult& result) {
  std::string owners;
  for (const auto& [owner, board] : result.BoardResults) owners += (owners.empty() ? "" : ",") + owner.String();
  return owners;
}

}  // namespace

// --- the start --------------------------------------------------------------------------------------------------

void VersusFlow::StartTDMultiplayer(content::TDMultiplayerConfig config) {
  const std::string& username = account::CognitoAuthService::Username();
  config.Names = {username.empty() ? "Player" : username};
  const content::MapData* map = _match.mapManager ? _match.mapManager->CurrentMap() : nullptr;
  // Must precede Show below, which reads the multiboard state that Enter installs. The local
  // player is "player1" in a match on this device.
  Enter(content::BuildVersus(config, map), "player1");
  LogInfo(
      Format("[GM.StartTDMulti] Set LocalRidozId='{0}', LocalBoatId='{1}'", _match.LocalRidozId, _match.LocalBoatId));
  // Only a match on this device fills _turns; it supplies the computer players' plans and resolves
  // the turns.
  _turns.emplace(map, base::Random(base::SharedRandom().Next()));
  _boards.Show(_match.localPlayerId);
  _match.PlanOffline();
  PreloadMatch(_match);
  ShowTDMultiplayerUI();
  LogInfo(Format("TD Multiplayer started - {0} players, Map: {1}", config.PlayerCount, _match.CurrentState()->MapId));
}

void VersusFlow::Join(base::Shared<core::MultiboardGameState> boards, const base::Shared<GameState>& main,
                      Name userId) {
  _match.realUserId = userId;
  // Set before Enter, because Take leaves the current state alone when the boards hold none for
  // this user. Then `main`, or an empty state if that is null, remains, and Enter can still read a
  // width and height from it.
  _match.SetCurrentState(main ? *main : GameState());
  Enter(std::move(boards), userId);
  LogInfo(Format("[TDMulti Online] Game started! ID: {0}, {1} players", _match.MultiboardState->GameId,
                 _match.MultiboardState->Players.size()));
}

void VersusFlow::ShowJoined() {
  _parts.clock.ApplyCachedTimerDeadline(_match.MultiboardState.Edit());
  _boards.Show(_match.localPlayerId);
  ShowTDMultiplayerUI();
  TellWatched();  // he has missed how it came to that
}

void VersusFlow::TellWatched() const {
  // Turn 0 means that nothing has been played yet, so there is nothing to report as watched.
  if (int turn = _match.MultiboardState->TurnNumber; turn > 0)
    net::NetworkManager::Instance().match.SendAnimationDone(turn);
}

void VersusFlow::TellPlanAgain() {
  if (_match.IsResolving) return;  // it is still that of the turn which is being played
  net::MatchChannel& server = net::NetworkManager::Instance().match;
  // The plan goes out before the ready signal, so the server has the orders by the time it hears
  // that the player is ready. Without a pending plan only the signal and the watched turn are
  // sent.
  if (const core::PlayerActions* plan = _parts.planning.PendingPlayerActions())
    server.SubmitActions(ForServer(*plan, _match));
  if (_match.IsPlayerReady) server.Ready();
  TellWatched();
}

// Shared by both kinds of match. `boards` must not be null, since it is dereferenced as soon as it
// is stored.
void VersusFlow::Enter(base::Shared<core::MultiboardGameState> boards, Name playerId) {
  _match.Run(*this);
  _match.localPlayerId = playerId;
  _match.MultiboardState = std::move(boards);
  const core::MultiboardGameState& state = *_match.MultiboardState;
  _parts.planning.enemyCatalogue = state.EnemyCatalog;
  for (const core::TDSendableEnemy& enemy : state.EnemyCatalog)
    content::Get().pawns.Register(content::Get().FindPawnAsset(enemy.EnemyId));
  // If the boards don't list this player, the name and cosmetics in the session stay as they were.
  if (const core::TDPlayerState* player = state.GetPlayerState(playerId)) {
    _match.LocalUsername = player->DisplayName;
    _match.LocalRidozId = player->RidozId;
    _match.LocalBoatId = player->BoatId;
  }
  _boards.Take(state, playerId);
  // Comes after Take, because the size is read from the board that has just become the current
  // state.
  _match.mirror = {.BoardWidth = _match.CurrentState()->Width(), .BoardHeight = _match.CurrentState()->Height()};
}

void VersusFlow::ShowTDMultiplayerUI() {
  _match.OnVersusShown.Raise();
  CorrectLocalCosmeticsDelayed(_match);
}

void VersusFlow::Forget() {
  // The sequence is stopped first, as it works on the queue, the boards and the turns that are
  // cleared below.
  _pump.Stop();
  _waiting.clear();
  _boards.Forget();
  _turns.reset();
  _parts.planning.enemyCatalogue.clear();
  _match.MultiboardState.reset();
  _match.LastMultiboardResult.reset();
  _match.viewedPlayerId = _match.realUserId = {};
}

// --- where results come from ------------------------------------------------------------------------------------

void VersusFlow::ResolveTurn() { _pump = _match.orchestrator.Start(ResolveTurnWithDelay()); }

Sequence VersusFlow::ResolveTurnWithDelay() {
  co_await engine::Seconds(LocalTurns::delayBeforeResolution);
  const core::MultiboardGameState& state = *_match.MultiboardState;
  // Plans are gathered for active players only. The local one must have a pending plan by now,
  // because it is dereferenced; the others get theirs from _turns.
  core::PlansByPlayer plans;
  for (const core::TDPlayerState& player : state.ActivePlayers())
    plans[player.PlayerId] = player.PlayerId == _match.localPlayerId ? *_parts.planning.PendingPlayerActions()
                                                                     : _turns->PlanOfComputer(state, player.PlayerId);
  core::MultiboardTurnResult result = _turns->Resolve(state, plans);
  // The own result is cut down to what the player may see, judged by his board before the turn.
  // `state` still refers to the old boards here, since they are replaced only when the result is
  // played.
  if (core::TurnResult* own = result.BoardResults.Find(_match.localPlayerId))
    *own = own->FilterForPlayer(_match.localPlayerId, state.Boards.Find(_match.localPlayerId));
  co_await PlayTDMultiplayerResult(std::move(result));
}

// One of a match that was left may still be on its way, and a slow device may still be playing the one before.
void VersusFlow::OnOnlineMultiboardTurnResult(core::MultiboardTurnResult result) {
  LogInfo(Format("[TDMulti] Turn result received. NewState null={0}, BoardResults count={1}, GlobalEvents count={2}",
                 !result.NewState, result.BoardResults.size(), result.GlobalEvents.size()));
  if (!result.NewState || !_match.realUserId || result.NewState->GameId != _match.MultiboardState->GameId)
    return base::LogWarning("[TDMulti] Turn result of another match ignored");
  core::TurnResult* own = result.BoardResults.Find(_match.realUserId);
  // The own result names the player "player1", as the own board does. Both are given the real id,
  // so the events find the pawns of the board that Take prepared.
  if (own) RemapTurnResultPlayerIds(*own, "player1", _match.realUserId);
  if (own) LogDestroyedTiles(own->Events, "[TDMulti] Tile destroyed at {0}");
  LogInfo(Format("[TDMulti] localBoardResult null={0}, events={1}, TDMultiUserId={2}, BoardResults keys=[{3}]", !own,
                 own ? own->Events.size() : 0, _match.realUserId, OwnersOfBoards(result)));
  _waiting.push_back(std::move(result));
  // One pump serves the whole queue. A result that arrives while it runs is picked up by its loop,
  // so turns play one after another in order of arrival.
  if (!_pump.IsRunning()) _pump = _match.orchestrator.Start(PlayWaitingResults());
}

Sequence VersusFlow::PlayWaitingResults() {
  while (!_waiting.empty()) {
    // Results can arrive before the action server exists; they wait in the queue until it does and
    // no turn is being played.
    co_await engine::Until([this] { return _match.actionServer && !_match.IsResolving; });
    // Taken out of the queue before it is played, so HasWaitingTurns counts only turns that have
    // not begun.
    core::MultiboardTurnResult result = std::move(_waiting.front());
    _waiting.pop_front();
    co_await PlayTDMultiplayerResult(std::move(result));
  }
}

// --- one turn ---------------------------------------------------------------------------------------------------

Sequence VersusFlow::PlayTDMultiplayerResult(core::MultiboardTurnResult result) {
  Name playerId = _match.TDMultiUserId();
  // The new boards are in place from here on, while the old ones live on in `before` for the
  // playback.
  base::Shared<core::MultiboardGameState> before = std::exchange(_match.MultiboardState, result.NewState);
  const core::TurnResult* own = result.BoardResults.Find(playerId);
  // Without an own result nothing is animated, and the new boards are just shown below.
  if (own) {
    _match.TurnSubmitted = true;
    // Listeners to OnPreTurnResolution get the own board as it was before the turn, even if
    // another one was on screen.
    _boards.Take(*before, playerId);
    _match.OnPreTurnResolution.Raise(*_match.CurrentState());
    _match.LastTurnResult = *own;
    // Copied and not moved, because `own` points into `result` and is read again after the
    // playback.
    _match.LastMultiboardResult = result;
    _match.IsResolving = true;
    LogInfo(Format("[TDMulti] PlayTDMultiplayerResult started. animPlayer={0}, spectating={1}, viewing={2}",
                   static_cast<bool>(_match.animations), _match.IsSpectating(),
                   _match.viewedPlayerId ? _match.viewedPlayerId.Text() : "(self)"));
    co_await _boards.Play(before, _match.LastMultiboardResult);
    LogInfo("[TDMulti] Animation playback complete");
    _match.IsResolving = false;
    engine::SetTimeScale(1);
    // If the new boards no longer hold the own one, Show would leave the current state unchanged,
    // so the final state comes from the turn result instead. Otherwise, on a server, the state is
    // only compared for the log, and not while spectating, when the current state is another
    // player's.
    if (!_match.MultiboardState->Boards.Contains(playerId)) _parts.playback.ForceApplyServerState(own->NewState);
    else if (_match.IsOnServer() && !_match.IsSpectating()) LogStateDrift(*_match.CurrentState(), own->NewState);
  }
  _parts.clock.ApplyCachedTimerDeadline(_match.MultiboardState.Edit());
  if (_match.actionServer) _match.actionServer->Reset(_match.localPlayerId);
  _match.IsSpectating() ? _boards.ReturnToOwnBoard() : _boards.Show(playerId);
  _match.OnBoardsChanged.Raise();
  if (!IsOverForPlayer()) PrepareNextTurn();
}

// More than a query: when the match is over it also empties the queue, marks the current state as
// finished and reports the end. An eliminated player is done while others play on, and the end is
// then reported with an empty winner.
bool VersusFlow::IsOverForPlayer() {
  const core::MultiboardGameState& state = *_match.MultiboardState;
  const core::TDPlayerState* player = state.GetPlayerState(_match.localPlayerId);
  bool isFinished = state.Phase == core::GamePhase::Finished;
  if (!isFinished && !(player && player->IsEliminated)) return false;
  Name winnerId = isFinished ? state.WinnerId.value_or(Name()) : Name();
  LogInfo(isFinished ? "[TDMulti] Game Over! Winner: " + winnerId.String() : "[TDMulti] You were eliminated!");
  // The pump is usually the caller, and with an empty queue its loop ends after this turn.
  _waiting.clear();
  _match.State()->Phase = core::GamePhase::Finished;
  _parts.ending.OnGameOver(winnerId);
  return true;
}

void VersusFlow::PrepareNextTurn() {
  // Both flags are cleared before OnTurnResolved is raised, so its listeners already find the
  // player free to plan.
  _match.TurnSubmitted = _match.IsPlayerReady = false;
  LogInfo(Format("[TDMulti] Turn resolved. Ready for next turn. Pawns: {0}", _match.CurrentState()->Pawns.size()));
  if (const core::TDPlayerState* player = _match.MultiboardState->GetPlayerState(_match.localPlayerId))
    LogInfo(Format("[TDMulti] Turn {0} - Income: {1}", _match.MultiboardState->TurnNumber, player->IncomePerTurn));
  // Tells the server which turn was watched to its end; a match on this device has no real user id
  // and skips this.
  if (_match.realUserId) net::NetworkManager::Instance().match.SendAnimationDone(_match.MultiboardState->TurnNumber);
  _match.OnTurnResolved.Raise();
}

}  // namespace match
