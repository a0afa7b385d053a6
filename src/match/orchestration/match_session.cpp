/*
 * Keeps the state of the running match and changes board, plan and turn flags together for its
 * flows. The state lives in one place and is overwritten there, so the action server can hold a
 * pointer to it from one turn to the next. Drawing, hiding and breaking off also tell listeners or
 * helpers to drop what belonged to the old plan or turn.
 */
#include "match/orchestration/match_session.h"

#include "core/model/multiboard_state.h"
#include "core/planning/local_action_server.h"
#include "core/report/match_report_recorder.h"
#include "engine/objects/world.h"
#include "match/board/board_renderer.h"
#include "match/board/pawns/pawn_effects.h"
#include "match/orchestration/history/turn_history_manager.h"
#include "match/playback/animation_player.h"
#include "match/playback/surroundings.h"
#include "net/match/match_channel.h"
#include "net/network_manager.h"
#include "net/wardrobe/loadout_store.h"
#include "ui/loc/loc.h"

namespace match {

void MatchSession::SetCurrentState(GameState state) {
  // A draft doesn't begin a report yet; the first state after it does.
  if (state.Phase != core::GamePhase::Draft) core::MatchReportRecorder::Begin(state.GameId);
  if (_state) *_state = std::move(state);
  else _state = std::make_unique<GameState>(std::move(state));
}

void MatchSession::DropCurrentState() {
  // The server has to let go of the state before it is destroyed.
  if (actionServer) actionServer->SetGameState(nullptr);
  _state.reset();
}

bool MatchSession::IsOnlineDuel() const {
  return IsOnlineMode() && !isLiveSpectator && _state && _state->Mode == core::GameMode::Duel;
}

bool MatchSession::IsOnDemandBotDuel() const {
  return IsOnlineMode() && !isLiveSpectator && net::NetworkManager::Instance().match.VsBotOnDemand();
}

// An id that is present but empty counts as no tournament.
bool MatchSession::IsTournamentGame() const { return _state && _state->TournamentId && *_state->TournamentId; }

// Every board calls its owner the same: the one that is looked at knows nothing of the player's own energy.
const core::Player* MatchSession::GetLocalPlayer() const {
  if (!IsSpectating() || !MultiboardState) return _state ? _state->GetPlayer(localPlayerId) : nullptr;
  // The boards are keyed by the real user, while inside each of them the owner is "player1".
  const GameState* own = MultiboardState->Boards.Find(TDMultiUserId());
  return own ? own->GetPlayer("player1") : nullptr;
}

std::vector<const Pawn*> MatchSession::GetLocalPawns() const {
  std::vector<const Pawn*> pawns;
  if (_state)
    for (const Pawn& pawn : _state->Pawns)
      if (pawn.PlayerId == localPlayerId) pawns.push_back(&pawn);
  return pawns;
}

std::span<const core::GameAction> MatchSession::PendingActions() const {
  // Without a server or a plan the result is empty. Otherwise it looks into the plan itself and
  // holds only as long as its list of actions doesn't change.
  const core::PlayerActions* plan = actionServer ? actionServer->GetPendingActions() : nullptr;
  return plan ? std::span<const core::GameAction>(plan->Actions) : std::span<const core::GameAction>();
}

void MatchSession::DrawBoard(bool skipGround) {
  if (board && _state) {
    board->RenderBoard(*_state, skipGround);
    board->effects().RefreshAllEffectDisplays();
  }
  // Raised even if there was nothing to draw, so that arrows and marks still go.
  OnPlansHidden.Raise();
}

void MatchSession::HidePlans() {
  if (board) board->ResetForResolution();
  OnPlansHidden.Raise();
}

void MatchSession::BreakOffTurn() {
  // Read before the flags fall below: the animation player is told whether a turn was on the
  // board.
  bool isPlayed = IsResolving || isReplayingHistory;
  orchestrator.StopSequences();
  TurnHistoryManager::ClearInScene();
  if (animations) {
    animations->StopAllAnimations(isPlayed);
    animations->SetReplayMode(false);
  }
  engine::SetTimeScale(1);
  TurnSubmitted = IsResolving = isReplayingHistory = false;
  LastTurnResult.reset();
}

void MatchSession::HideCompanions() {
  engine::SetActive(orchestrator.world().Find<MascotsInMatch>(), false);
  engine::SetActive(orchestrator.world().Find<BoatsInMatch>(), false);
}

void MatchSession::TakeEquippedCompanions() {
  LocalRidozId = net::Loadout().GetPersistedRidozId();
  LocalBoatId = net::Loadout().GetPersistedBoatId();
}

std::string MatchSession::ResolveLocalKingSkinId() const {
  // A spectator gets an empty id here, not the skin stored on his own device.
  return LocalKingSkinId.empty() && !isLiveSpectator ? SavedKingSkinId() : LocalKingSkinId;
}

void MatchSession::PlanOffline() {
  auto planner = std::make_unique<core::LocalActionServer>();
  planner->Reset(localPlayerId);
  // The planner gets a pointer, which stays good when SetCurrentState puts in a new state.
  planner->SetGameState(CurrentState());
  actionServer = std::move(planner);
  TurnSubmitted = false;
}

std::string SavedKingSkinId() { return net::Loadout().GetPersistedKingSkinId(); }

}  // namespace match
