/*
 * Brings a server match onto the board in two steps. A start, a resume, a watched game or a
 * finished draft leaves the old match, takes the new state and keeps it pending while the game
 * scene loads. InitGameFromPending then completes that state, turns it to the player's view, makes
 * a planner and draws the board. Turn results and an end that arrive in between are queued and
 * handled once the board stands. The old match has to be left before the new one is taken.
 */
#include "match/orchestration/online/online_match.h"

#include "base/log.h"
#include "base/text.h"
#include "core/rules/energy_tiles.h"
#include "core/rules/turn_resolver.h"
#include "engine/objects/world.h"
#include "match/board/ground/map_manager.h"
#include "match/board/planning_input.h"
#include "match/orchestration/ending/match_end.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/hand_offs.h"
#include "match/orchestration/history/turn_history_manager.h"
#include "match/orchestration/online/match_clock.h"
#include "match/orchestration/online/received_state.h"
#include "match/orchestration/online/spectating.h"
#include "match/orchestration/planning/remote_action_server.h"
#include "match/orchestration/planning/shown_plan.h"
#include "match/orchestration/preloading.h"
#include "match/orchestration/tower_defence/versus_flow.h"
#include "match/orchestration/turns/turn_playback.h"
#include "net/match/match_channel.h"
#include "net/match/participants.h"
#include "net/network_manager.h"
#include "net/wire/match_records.h"
#include "ui/loc/loc.h"
#include "ui/loc/refusal_text.h"
#include "ui/notice/error_toast.h"
#include "ui/sound/sound_manager.h"
#include "ui/widgets/scene_transition.h"

namespace match {
namespace {

// Quarter turns that bring the player's side to the bottom of the screen.
int ViewRotation(const GameState& state, Name playerId) {
  // An id that is not among the players counts as slot 0.
  const core::Player* player = state.GetPlayer(playerId);
  int slot = player ? player->SlotIndex : 0;
  // Without a map two facing sides are assumed: slot 1 turns by 2 quarter turns, which is 180
  // degrees, and any other slot stays as it is.
  return state.Map ? state.Map->GetRotationSteps(slot) : slot == 1 ? 2 : 0;
}

// The seat from which the menu shows the draft of this game, if it does.
std::optional<Name> WatchedDraftSeat(const MatchSession& match, Name gameId) {
  // No value means that the world has no DraftSpectator or that it does not watch this game. The
  // answer can change while a draft ends, so it is asked for again after the showcase.
  const DraftSpectator* menu = match.orchestrator.world().Find<DraftSpectator>();
  std::string slot0PlayerId;
  if (!menu || !menu->TryGetDraftSpectate(gameId.String(), slot0PlayerId)) return std::nullopt;
  return slot0PlayerId;
}

}  // namespace

// Both are needed: a state in the draft phase that brings no draft is treated like a running game
// and goes to the game scene.
bool IsInDraft(const GameState& state) { return state.Phase == core::GamePhase::Draft && state.Draft; }

// A pending state has to be in place before this call, as InitGameFromPending builds the board
// from it once the scene is there.
void LoadGameScene() {
  ui::SoundManager::Instance().PlayGameMusic();
  ui::SceneTransition::Load("Game");
}

// --- starts -----------------------------------------------------------------------------------------------------

void OnlineMatch::TakeParticipants() { TakeParticipants(net::NetworkManager::Instance().participants); }

// Absent texts become empty, so no name or skin of an earlier opponent stays behind. Only the
// MatchParticipants part of the session is replaced, and its values are given by position: each
// local one is followed by the opponent's.
void OnlineMatch::TakeParticipants(const net::Participants& participants) {
  const net::Participant &local = participants.Local, &opponent = participants.Opponent;
  auto text = [](const net::Text& value) { return value.value_or(""); };
  static_cast<MatchParticipants&>(_match) = {text(local.Username),   text(opponent.Username),  text(local.RidozId),
                                             text(opponent.RidozId), text(local.BoatId),       text(opponent.BoatId),
                                             text(local.KingSkinId), text(opponent.KingSkinId)};
}

// Needs localPlayerId, since the rotation depends on the player's slot. The state stays in the
// server's frame here and is mirrored only when the board is set up. It becomes the current state
// already now, so that messages can be checked against its game id while the scene loads.
void OnlineMatch::HoldForScene(const GameState& state) {
  _match.mirror = {.RotationSteps = ViewRotation(state, _match.localPlayerId),
                   .BoardWidth = state.Width(),
                   .BoardHeight = state.Height()};
  _match.SetCurrentState(state);
  _pendingState = state;
}

// The user id is set before HoldForScene, which would otherwise work out the view from another
// player's seat.
void OnlineMatch::Adopt(const GameState& state) {
  const net::NetworkManager& network = net::NetworkManager::Instance();
  _match.Run(GameMode::Online);
  _match.localPlayerId = network.UserId();
  TakeParticipants();
  HoldForScene(state);
}

// After a break the same match goes on in a scene that is loaded anew.
void OnlineMatch::LeaveFor(Name gameId) {
  auto* history = _match.orchestrator.world().Find<TurnHistoryManager>();
  std::vector<TurnHistoryEntry> shown;
  // Lines are kept only when the same game comes back. While a state is pending, the history has
  // not received them yet and they still lie in _shownTurns; otherwise the history hands them
  // over. They are taken out before LeaveMatch and put back after it, so they outlast whatever
  // that call resets. For another game the list ends up empty.
  if (history && _match.IsCurrentGame(gameId))
    shown = HasPending() ? std::move(_shownTurns) : history->HandOver();  // it may break again meanwhile
  _match.LeaveMatch();
  _shownTurns = std::move(shown);
}

void OnlineMatch::OnOnlineGameStart(const std::string& gameId, const State& state) {
  if (!state) return base::LogError("Online game without a state: " + gameId);
  LeaveFor(gameId);
  Adopt(*state);
  base::LogInfo(base::Format("Online game started{0} - GameId: {1}, You: {2}, {3} players",
                             IsInDraft(*state) ? " in Draft phase" : "", gameId, _match.localPlayerId,
                             state->Players.size()));
  // Past the draft the scene loads at once. A draft belongs to the menu: if another scene is
  // active, the menu is loaded first and picks the draft up there, else its listeners get it
  // directly.
  if (!IsInDraft(*state)) return LoadGameScene();
  if (engine::ActiveScene() != "MainMenu") return HandDraftToMenu(gameId, state, false);
  _match.OnDraftStarting.Raise(gameId, *state);
}

void OnlineMatch::OnOnlineTDMultiGameStart(const base::Shared<core::MultiboardGameState>& boards, const State& main) {
  if (!boards) return base::LogError("[TDMulti Online] Game without boards");
  // The boards on screen are already those of this turn, so nothing is left or loaded and the plan
  // made so far stays.
  if (GoesOnWith(*boards)) return _parts.versus.TellPlanAgain();
  LeaveFor(boards->GameId);
  AdoptVersus(boards, main);
  LoadGameScene();
}

// After a break of the connection within a turn.
bool OnlineMatch::GoesOnWith(const core::MultiboardGameState& boards) const {
  // Game and turn must both agree. If turn 7 is shown and the boards are of turn 8, the match is
  // joined anew. The same happens when no realUserId is set.
  const core::MultiboardGameState* shown = _match.realUserId ? _match.MultiboardState.get() : nullptr;
  return shown && shown->GameId == boards.GameId && shown->TurnNumber == boards.TurnNumber;
}

void OnlineMatch::AdoptVersus(base::Shared<core::MultiboardGameState> boards, const State& main) {
  // Join comes first because the pending state is a copy of the current state, read right after
  // it. With that, InitGameFromPending serves versus and single boards alike.
  _parts.versus.Join(std::move(boards), main, net::NetworkManager::Instance().UserId());
  _pendingState = *_match.CurrentState();
}

// The state must not be null. It is kept pending as the shared object that was received, and
// InitGameFromPending later changes only a copy of it. The log line gets the game as {0}, the
// local player id as {1} and the number of pawns as {2}.
void OnlineMatch::Watch(const State& state, Name slot0PlayerId, std::string_view logLine) {
  LeaveFor(state->GameId);
  _parts.spectating.EnterLiveSpectator(*state, slot0PlayerId);
  TakeParticipants();
  _pendingState = state;
  base::LogInfo(base::Format(logLine, state->GameId, _match.localPlayerId, state->Pawns.size()));
}

void OnlineMatch::HandDraftToMenu(const std::string& gameId, const State& state, bool isResume) {
  if (!isResume) base::LogInfo("[GameManager] Draft received outside MainMenu — returning to the menu first");
  // The return to the menu comes before Adopt, so that it cannot take away the match that was just
  // adopted. The draft then waits in HandOffs for the menu.
  _match.ReturnToMainMenu();
  Adopt(*state);
  HandOffs::Get().PendingDraft = {gameId, state, isResume};
}

// The server's messages are listened to in every mode.
void OnlineMatch::SetOnlineMode() { _match.gameMode = GameMode::Online; }

// Outside online mode the callers get null, do nothing more and leave a warning in the log.
net::NetworkManager* OnlineMatch::NetworkIfOnline() const {
  if (_match.IsOnlineMode()) return &net::NetworkManager::Instance();
  base::LogWarning("Not in online mode");
  return nullptr;
}

void OnlineMatch::ConnectToServer(const std::string& idToken) {
  if (net::NetworkManager* network = NetworkIfOnline()) network->Connect(idToken);
}

void OnlineMatch::JoinMatchmaking() {
  if (net::NetworkManager* network = NetworkIfOnline()) network->match.JoinGame();
}

// Everything held for the next scene goes together. A snapshot, a history line or an early result
// that stayed would be applied to the board of the next match.
void OnlineMatch::DropPending() {
  _pendingState.reset();
  _pendingResume.reset();
  _shownTurns.clear();
  _earlyResults.clear();
  _earlyEnd.reset();
}

void OnlineMatch::OnOnlineSpectateStart(const std::string& gameId, const State& state, Name slot0PlayerId) {
  if (!state) return base::LogError("[Spectate] Null state received");
  _parts.spectating.Players.clear();  // the server tells them anew; what it told in a draft holds on the board
  if (IsInDraft(*state)) {
    if (engine::ActiveScene() == "MainMenu") return;  // it shows drafts itself
    base::LogInfo("[Spectate] Draft of game " + gameId + " received outside MainMenu — returning to the menu first");
    _match.ReturnToMainMenu();
    // Unlike a draft of the player's own, this one is not adopted: no state becomes pending, and
    // only the hand-off with the watched seat reaches the menu.
    HandOffs::Get().PendingDraft = {.gameId = gameId, .state = state, .watchedFrom = slot0PlayerId.String()};
    return;
  }
  Watch(state, slot0PlayerId, "[Spectate] Loading Game scene as spectator (gameId={0}, slot0={1}, pawns={2})");
  LoadGameScene();
}

// --- onto the board ---------------------------------------------------------------------------------------------

// A state that brings its map keeps it: it knows the energy tiles that were destroyed so far.
void OnlineMatch::SelectMap(GameState& state) {
  MapManager* map = _match.mapManager.Get();
  if (!map) return;
  bool isDuel = state.Mode == core::GameMode::Duel;
  // Versus is asked for first, by the session or by the state. A mode that is neither versus nor a
  // duel keeps the map that is already selected.
  if (_match.IsTDMultiplayerMode() || state.Mode == core::GameMode::TDMultiplayer) map->SelectMapForTDMulti();
  else if (isDuel && _match.IsTournamentGame()) map->SelectMapForTournamentArena();
  else if (isDuel) map->SelectMapForDuel();
  const content::MapData* shown = map->CurrentMap();
  // With equal ids only a missing map is filled in. A map with another id than the selected one is
  // replaced.
  if (shown && (!state.Map || state.MapId != shown->mapId)) state.Map = shown->ToMapDefinition();
}

void OnlineMatch::InitGameFromPending() {
  // A pending state is required, as it is read without a check. The board gets a copy, because the
  // pending object may be shared with others. Emptying it first also makes HasPending false,
  // without which the early results below would go back into the queue.
  GameState state = *std::exchange(_pendingState, {});
  SelectMap(state);
  // The map has to be in the state before it is mirrored. UseMapOfScene compares tiles with the
  // ground as the player sees it and so has to come afterwards.
  _match.mirror.MirrorGameStateInPlace(state);
  UseMapOfScene(state, _match);
  // The timer message may have come before the scene. Its deadline is used only if the state
  // brings none and the turn is the same.
  _parts.clock.ApplyCachedTimerDeadline(state);
  RestorePawnSpells(state);
  RestorePawnSkins(state, _match);
  core::TurnResolver::EnsurePassiveSpellEffects(state);
  // The local state is moved from here, so the steps below read the session's state instead.
  _match.SetCurrentState(std::move(state));
  _match.actionServer.reset();
  // A live spectator gets no planner, so actionServer stays null for him and its users have to
  // check for that.
  if (!_match.isLiveSpectator) {
    auto planner = std::make_unique<RemoteActionServer>(_match);
    planner->onTakenBack = [this](const core::RefusalMessage& why) { TellTakenBack(ui::RefusalText(why)); };
    _match.actionServer = std::move(planner);
    _match.actionServer->Reset(_match.localPlayerId);
    _match.actionServer->SetGameState(_match.CurrentState());
  }
  _match.TurnSubmitted = false;
  core::SpawnEnergyPickups(*_match.State());
  PreloadMatch(_match);
  _match.MultiboardState ? _parts.versus.ShowJoined() : _match.DrawBoard();
  if (auto* history = _match.orchestrator.world().Find<TurnHistoryManager>())
    history->GoOnWith(std::exchange(_shownTurns, {}));
  // Needs the planner and the drawn board, since it puts the saved actions back. A spectator has
  // no turn of his own to go on with.
  if (_pendingResume && !_match.isLiveSpectator) ApplyResumeSnapshot(*std::exchange(_pendingResume, std::nullopt));
  base::LogInfo(base::Format("Game initialized from pending state - {0} pawns, LocalPlayerId={1}",
                             _match.CurrentState()->Pawns.size(), _match.localPlayerId));
  // What came too early runs last and in the order of its arrival, the end after all results. The
  // queue is emptied before the first one is handled, so the list being walked cannot change.
  for (const core::TurnResult& result : std::exchange(_earlyResults, {})) OnOnlineTurnResult(result);
  if (auto end = std::exchange(_earlyEnd, {})) _parts.ending.OnEndBeforeBoard(end->winnerId, end->forfeiterId);
}

void OnlineMatch::TellTakenBack(const std::string& reason) const {
  // The plan is drawn again before the listeners and the player hear of the refusal, so what they
  // look at no longer holds the refused action.
  ShowPlan(_match);
  if (auto* input = _match.orchestrator.world().Find<PlanningInput>()) input->OnActionsChanged.Raise();
  ui::ErrorToast::ShowMessage(ui::Loc::TOr("toast.title.action_refused", "Action refusée"), reason);
}

// --- a match that goes on ---------------------------------------------------------------------------------------

void OnlineMatch::ResumeOnlineGame(const net::GameResume& message) {
  // The message must bring a state. The deadline is taken from it, while the actions stay unset if
  // the server sent none.
  ResumeSnapshot snapshot{.MyReady = message.myReady, .TurnDeadlineUtc = message.state->TurnDeadlineUtc};
  if (message.myActions) snapshot.MyActions = *message.myActions;
  Resume(net::OrEmpty(message.gameId), message.state, std::move(snapshot));
}

void OnlineMatch::Resume(const std::string& gameId, const State& state, ResumeSnapshot snapshot) {
  if (IsInDraft(*state)) return HandDraftToMenu(gameId, state, true);
  // This has to run before the start below, while the old planner still holds what the player
  // planned. The turn must be the same: a plan made for turn 4 is not sent into turn 5.
  if (_match.IsCurrentGame(gameId) && _match.CurrentState()->TurnNumber == state->TurnNumber) TellUnheard(snapshot);
  OnOnlineGameStart(gameId, state);
  // Set only after the start, because that leaves the old match first and a snapshot or flag set
  // earlier could be lost with it.
  _pendingResume = std::move(snapshot);
  _match.IsResumedGame = true;
}

// What was planned, confirmed and taken back while the server was silent is still meant.
void OnlineMatch::TellUnheard(ResumeSnapshot& snapshot) const {
  auto* planner = dynamic_cast<RemoteActionServer*>(_match.actionServer.get());
  // There is nothing to tell without a remote planner, or when both sides agree on readiness and
  // no action is unconfirmed. Suppose the server still has the player as ready but he took that
  // back: MyReady is true and TurnSubmitted false, so Unready and the plan are sent, Ready is not,
  // and the snapshot ends with MyReady false.
  if (!planner || (snapshot.MyReady == _match.TurnSubmitted && !planner->HasUnconfirmed())) return;
  net::MatchChannel& server = net::NetworkManager::Instance().match;
  if (snapshot.MyReady) server.Unready();  // it takes no other plan before
  // The snapshot takes over the plan that is sent, so the new board restores this one and not the
  // older plan the server had.
  snapshot.MyActions = ForServer(*planner->GetPendingActions(), _match);
  server.SubmitActions(*snapshot.MyActions);
  if ((snapshot.MyReady = _match.TurnSubmitted)) server.Ready();
}

void OnlineMatch::ApplyResumeSnapshot(ResumeSnapshot snapshot) {
  const GameState& state = *_match.CurrentState();
  // Taken like a timer that starts now, so that the listeners of OnTimerStarted hear of it on the
  // new board as well.
  if (snapshot.TurnDeadlineUtc > 0) _parts.clock.OnServerTimerStarted(state.TurnNumber, snapshot.TurnDeadlineUtc);
  if (snapshot.MyActions && !snapshot.MyActions->Actions.empty() && _match.actionServer) {
    core::PlayerActions mine = std::move(*snapshot.MyActions);
    // The actions are in the server's frame and have to be turned into the player's view before
    // the planner gets them. An empty plan is skipped and leaves the planner as Reset left it.
    _match.mirror.UnmirrorActionsInPlace(mine);
    mine.PlayerId = _match.localPlayerId;
    _match.actionServer->RestorePendingActions(std::move(mine));
  }
  _match.TurnSubmitted = snapshot.MyReady;
  // A resumed board has no turn to play back, so the animation of this turn is reported as done at
  // once. Turn 0 is left out.
  if (state.Phase == core::GamePhase::Preparation && state.TurnNumber > 0)
    net::NetworkManager::Instance().match.SendAnimationDone(state.TurnNumber);
  base::LogInfo(base::Format("[Resume] Partie reprise : tour {0}, {1} action(s) restauree(s), pret={2}",
                             state.TurnNumber, _match.PendingActions().size(), snapshot.MyReady));
  _match.orchestrator.Start(RaiseResumedOpponentState());
}

// Two frames later, when those who show it have subscribed. What was heard meanwhile counts.
Sequence OnlineMatch::RaiseResumedOpponentState() {
  co_await engine::NextFrame();
  co_await engine::NextFrame();
  net::NetworkManager& network = net::NetworkManager::Instance();
  // The match may have been left or replaced during the two frames; without the flag nothing is
  // raised.
  if (!_match.IsResumedGame) co_return;
  // While a turn resolves, the plan is not drawn over it.
  if (!_match.IsResolving) ShowPlan(_match);
  const net::MatchChannel::Opponent opponent = network.match.CurrentOpponent();
  network.match.RaiseOpponentTurnState(opponent.isReady, opponent.actionCount);
  // An empty awayId means that no opponent is away.
  if (!opponent.awayId.empty())
    network.match.RaiseOpponentDisconnected(opponent.awayId, opponent.awayUntilUtc, MatchClock::ServerNowUtc());
}

// --- turns ------------------------------------------------------------------------------------------------------

// One of a match that was left may still be on its way.
void OnlineMatch::OnOnlineTurnResult(const core::TurnResult& result) {
  if (!_match.IsOnlineMode() || _match.IsReplay || !_match.IsCurrentGame(result.NewState.GameId))
    return base::LogWarning("Turn result of another match ignored");
  // Queued as it came, in the server's frame; it is mirrored when it passes through here again.
  // Mirroring it now would turn it twice.
  if (HasPending()) return _earlyResults.push_back(result);
  // A copy is mirrored because the received result is const and belongs to the caller.
  core::TurnResult seen = result;
  _match.mirror.MirrorTurnResultInPlace(seen);
  if (_match.isLiveSpectator) _parts.spectating.EnqueueSpectatorTurn(std::move(seen));
  else _parts.playback.OnTurnResult(std::move(seen));
}

void OnlineMatch::OnOnlineGameEnd(Name winnerId, Name forfeiterId) {
  if (!HasPending()) return _parts.ending.OnOnlineGameEnd(winnerId, forfeiterId);
  // The first end counts and a later one does not replace it.
  if (!_earlyEnd) _earlyEnd = {winnerId, forfeiterId};  // nobody would see it in the menu
}

// --- after the draft --------------------------------------------------------------------------------------------

void OnlineMatch::OnDraftComplete(const State& state) {
  const net::NetworkManager& network = net::NetworkManager::Instance();
  if (!state) return;
  // Spectators are asked about first: they are not among the players and the check below would
  // turn them away.
  if (WatchedDraftSeat(_match, state->GameId)) {
    base::LogInfo(
        base::Format("[Spectate] Draft complete for game {0}. Holding {1:0}s then loading Game scene as spectator.",
                     state->GameId, DraftShowcaseSeconds));
    _match.orchestrator.Start(WatchAfterShowcase(state));
    return;
  }
  // The state is ignored only if its players and the own id are both known and do not fit. With
  // either one empty it is taken as the player's own game.
  if (!state->Players.empty() && !network.UserId().empty() && !state->GetPlayer(network.UserId()))
    return base::LogInfo(base::Format(
        "[Draft] Ignoring draftComplete of game {0}: not a player, not spectating its draft", state->GameId));
  _match.LeaveMatch();
  // Adopted before the wait of 5 seconds, so that turn results arriving during it find a pending
  // state and are queued.
  Adopt(*state);
  base::LogInfo(base::Format("Draft complete! Holding {0:0}s then loading Game scene with {1} pawns.",
                             DraftShowcaseSeconds, state->Pawns.size()));
  _match.orchestrator.Start(LoadAfterShowcase());
}

Sequence OnlineMatch::LoadAfterShowcase() {
  co_await engine::RealSeconds(DraftShowcaseSeconds);
  // Nothing pending any more means that the match was left during the wait, for instance after a
  // forfeit, and then no scene is loaded.
  if (HasPending()) LoadGameScene();
}

// The state is taken by value, since the coroutine goes on after the caller's reference may be
// gone.
Sequence OnlineMatch::WatchAfterShowcase(State state) {
  co_await engine::RealSeconds(DraftShowcaseSeconds);
  // Who stopped watching during the wait has no seat any more and stays where he is.
  std::optional<Name> seat = WatchedDraftSeat(_match, state->GameId);
  if (!seat) co_return;
  Watch(state, *seat, "[Spectate] Loading Game scene as spectator after draft (gameId={0}, slot0={1}, pawns={2})");
  LoadGameScene();
}

// Only a match that still waits for its scene is left; one already on the board is not touched.
void OnlineMatch::OnDraftForfeit(const std::string& forfeitPlayerId) {
  base::LogInfo("Draft forfeit received for " + forfeitPlayerId);
  if (HasPending()) _match.LeaveMatch();  // a state that stays would keep the next offline match from starting
}

}  // namespace match
