#include "match/orchestration/history/turn_history_manager.h"

#include <algorithm>

#include "match/board/board_renderer.h"
#include "match/orchestration/game_manager.h"
#include "match/playback/animation_player.h"
#include "match/playback/pawns/evolutions.h"

namespace match {
namespace {

bool LiveResolutionOwnsBoard() {
  const GameManager* game = GameManager::Instance();
  return game && game->IsResolving;
}

void Place(GameState& state, Name pawnId, Position tile) {
  if (Pawn* pawn = state.FindPawn(pawnId)) pawn->Position = tile;
}

void Kill(GameState& state, Name pawnId) {
  if (Pawn* pawn = state.FindPawn(pawnId)) pawn->IsAlive = false;
}

void ApplyEventToState(GameState& state, const core::TurnEvent& event, const GameState& resolved) {
  if (auto* move = event.As<core::MoveEvent>()) Place(state, move->PawnId, move->To);
  if (auto* push = event.As<core::DisplacementEvent>()) Place(state, push->TargetPawnId, push->To);
  if (auto* charge = event.As<core::SummonMoveEvent>()) Place(state, charge->SummonPawnId, charge->To);
  if (auto* death = event.As<core::DeathEvent>()) Kill(state, death->PawnId);
  if (auto* damage = event.As<core::DamageEvent>(); damage && damage->Killed) Kill(state, damage->TargetPawnId);
  if (auto* evolution = event.As<core::EvolveEvent>())
    if (Pawn* pawn = state.FindPawn(evolution->PawnId))
      playback::ApplyEvolveLevel(*pawn, static_cast<EvolutionLevel>(evolution->NewLevel), &resolved);
  if (auto* swap = event.As<core::SwapEvent>()) {
    Place(state, swap->CasterId, swap->CasterTo);
    Place(state, swap->TargetPawnId, swap->TargetTo);
  }
  if (auto* revival = event.As<core::ResurrectEvent>())
    if (Pawn* pawn = state.FindPawn(revival->RevivedPawnId)) {
      pawn->IsAlive = true;
      pawn->Position = revival->SpawnPosition;
    }
  if (auto* duel = event.As<core::DuelEvent>()) {
    bool hasWinner = duel->WinnerId && *duel->WinnerId;
    if (duel->BothDied || (hasWinner && *duel->WinnerId != duel->Pawn1Id)) Kill(state, duel->Pawn1Id);
    if (duel->BothDied || (hasWinner && *duel->WinnerId == duel->Pawn1Id)) Kill(state, duel->Pawn2Id);
  }
}

}  // namespace

// --- what happened ----------------------------------------------------------------------------------------------

void TurnHistoryManager::Started() {
  GameManager* game = GameManager::Instance();
  if (!game) return;
  WhileAlive(game->OnPreTurnResolution, &TurnHistoryManager::CapturePreState);
  WhileAlive(game->OnTurnResolved, &TurnHistoryManager::RecordTurnResult);
}

// A turn that is about to be played takes the board back.
void TurnHistoryManager::CapturePreState(const GameState& state) {
  if (_isReplaying) CancelReplay();
  _preState = state;
}

void TurnHistoryManager::RecordTurnResult() {
  const GameManager* game = GameManager::Instance();
  if (!game || !game->LastTurnResult || !_preState) return;
  _history.push_back({_preState->TurnNumber + 1, std::move(*_preState), *game->LastTurnResult});
  _preState.reset();
  OnHistoryUpdated.Raise();
}

void TurnHistoryManager::Clear() {
  CancelReplayImmediate();
  _history.clear();
  _preState.reset();
  OnHistoryUpdated.Raise();
}

GameState TurnHistoryManager::ComputeStateBeforeEvent(const TurnHistoryEntry& entry, int firstEventIndex) {
  GameState state = entry.PreState;
  for (int i = 0; i < std::min(firstEventIndex, static_cast<int>(entry.Result.Events.size())); ++i)
    ApplyEventToState(state, *entry.Result.Events[static_cast<std::size_t>(i)], entry.Result.NewState);
  return state;
}

// --- once more --------------------------------------------------------------------------------------------------

void TurnHistoryManager::SetReplaying(bool isReplaying) {
  _isReplaying = isReplaying;
  if (GameManager* game = GameManager::Instance()) game->isReplayingHistory = isReplaying;
}

void TurnHistoryManager::ShowMatch() const {
  if (GameManager* game = GameManager::Instance(); game && !LiveResolutionOwnsBoard()) game->DrawBoard();
}

void TurnHistoryManager::StartReplay(int turnNumber, std::vector<int> eventIndices) {
  if (eventIndices.empty() || LiveResolutionOwnsBoard()) return;
  auto entry = std::find_if(_history.begin(), _history.end(), [turnNumber](const TurnHistoryEntry& turn) { return turn.TurnNumber == turnNumber; });
  if (entry == _history.end()) return;
  CancelReplayImmediate();
  SetReplaying(true);
  std::sort(eventIndices.begin(), eventIndices.end());
  _replay = Start(Replay(*entry, std::move(eventIndices)));
}

// The outcome stays on the board until somebody takes it away.
Sequence TurnHistoryManager::Replay(TurnHistoryEntry entry, std::vector<int> eventIndices) {
  GameManager* game = GameManager::Instance();
  GameState before = ComputeStateBeforeEvent(entry, eventIndices.front());
  before.EnergyPickups.clear();
  if (game->board) game->board->RenderBoard(before);
  co_await engine::NextFrame();
  core::TurnEvents events;
  for (int index : eventIndices)
    if (index >= 0 && index < static_cast<int>(entry.Result.Events.size())) events.push_back(entry.Result.Events[static_cast<std::size_t>(index)]);
  Ref<AnimationPlayer> player = game->animations;
  if (!player) co_return;
  struct Replaying {
    Ref<AnimationPlayer> player;
    ~Replaying() {
      if (!player) return;
      player->SetReplayMode(false);
      player->OverrideStates(nullptr, nullptr);
    }
  } replaying{player};
  player->SetReplayMode(true);
  player->OverrideStates(&before, &entry.Result.NewState);
  co_await player->PlayEvents(std::move(events));
}

void TurnHistoryManager::CancelReplayImmediate() {
  _linger.Stop();
  _replay.Stop();
  GameManager* game = GameManager::Instance();
  if (_isReplaying && game && game->animations && !LiveResolutionOwnsBoard()) game->animations->StopAllAnimations();
  SetReplaying(false);
}

void TurnHistoryManager::CancelReplay() {
  CancelReplayImmediate();
  ShowMatch();
}

void TurnHistoryManager::CancelReplayWithLinger() {
  if (LiveResolutionOwnsBoard()) return CancelReplayImmediate();
  _replay.Stop();
  if (GameManager* game = GameManager::Instance(); game && game->animations) game->animations->StopAllAnimations();
  _linger.Restart(*this, Linger());
}

Sequence TurnHistoryManager::Linger() {
  co_await engine::Seconds(LingerDuration);
  SetReplaying(false);
  ShowMatch();
}

}  // namespace match
