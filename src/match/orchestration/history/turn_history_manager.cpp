/*
 * Records resolved turns together with the state before them, and plays chosen events of a
 * recorded turn again. The state is captured before a turn and paired with the last result once
 * the turn is over; the list stays sorted by turn number. A replay applies the events in front of
 * its first one to a copy of the early state, draws that and plays on from there. While the game
 * resolves a turn no replay starts, and the start of a turn ends one that runs.
 */
#include "match/orchestration/history/turn_history_manager.h"

#include <algorithm>

#include "match/board/board_renderer.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/turns/turn_playback.h"
#include "match/playback/animation_player.h"
#include "match/playback/pawns/evolutions.h"

namespace match {
namespace {

bool LiveResolutionOwnsBoard() { return GameManager::Instance().IsResolving; }

// Whom the viewer can't see stands nowhere until he shows himself.
void Place(GameState& state, Name pawnId, Position tile) {
  if (Pawn* pawn = state.FindPawn(pawnId); pawn && !pawn->Position.IsNone()) pawn->Position = tile;
}

void Show(GameState& state, Name pawnId, Position tile) {
  if (Pawn* pawn = state.FindPawn(pawnId)) pawn->Position = tile;
}

void Kill(GameState& state, Name pawnId) {
  if (Pawn* pawn = state.FindPawn(pawnId)) pawn->IsAlive = false;
}

// Called or revived; it keeps its level for the rest of the turn.
void Appear(GameState& state, Name pawnId, Position tile, const GameState& resolved) {
  const Pawn* after = resolved.FindPawn(pawnId);
  if (!after) return;
  Pawn* pawn = state.FindPawn(pawnId);
  // A pawn that isn't there yet is copied from the end of the turn. Tile and life are set
  // afterwards, because the copy may have moved on or fallen by then. The new element can move the
  // others in memory, so older pawn pointers are no longer valid.
  if (!pawn) pawn = &state.Pawns.emplace_back(*after);
  pawn->IsAlive = true;
  pawn->Position = tile;
  playback::ApplyEvolveLevel(*pawn, after->Level, &resolved);
}

// Champions vanish by a spell, and show themselves again.
void ApplySight(GameState& state, const core::TurnEvent& event, const GameState& resolved) {
  // A cast hides its caster only if he stands nowhere at the end of the turn too.
  if (auto* cast = event.As<core::SpellCastEvent>())
    if (const Pawn* after = resolved.FindPawn(cast->CasterId); after && after->Position.IsNone())
      Show(state, cast->CasterId, Position::None);
  // Show and not Place, which would leave a pawn without a tile where it is.
  if (auto* reveal = event.As<core::RevealEvent>()) Show(state, reveal->PawnId, reveal->Position);
  auto* expired = event.As<core::StatusEffectExpiredEvent>();
  if (expired && expired->EffectType == core::StatusEffectType::Invisibility)
    Show(state, expired->TargetPawnId, expired->Position);
}

void ApplyEventToState(GameState& state, const core::TurnEvent& event, const GameState& resolved) {
  // Sight comes first: a caster who has just been hidden has no tile any more, so the Place calls
  // below pass him by, even if his spell was a dash.
  ApplySight(state, event, resolved);
  if (auto* move = event.As<core::MoveEvent>()) Place(state, move->PawnId, move->To);
  if (auto* push = event.As<core::DisplacementEvent>()) Place(state, push->TargetPawnId, push->To);
  if (auto* cast = event.As<core::SpellCastEvent>(); cast && cast->DashFromPosition)
    Place(state, cast->CasterId, cast->CasterPosition);
  if (auto* charge = event.As<core::SummonMoveEvent>()) Place(state, charge->SummonPawnId, charge->To);
  if (auto* summon = event.As<core::SummonEvent>())
    Appear(state, summon->SummonPawnId, summon->SpawnPosition, resolved);
  if (auto* death = event.As<core::DeathEvent>()) Kill(state, death->PawnId);
  // A death may be told by its own event, by the damage or by both; marking the pawn twice changes
  // nothing.
  if (auto* damage = event.As<core::DamageEvent>(); damage && damage->Killed) Kill(state, damage->TargetPawnId);
  if (auto* evolution = event.As<core::EvolveEvent>())
    if (Pawn* pawn = state.FindPawn(evolution->PawnId))
      playback::ApplyEvolveLevel(*pawn, static_cast<EvolutionLevel>(evolution->NewLevel), &resolved);
  if (auto* swap = event.As<core::SwapEvent>()) {
    Place(state, swap->CasterId, swap->CasterTo);
    Place(state, swap->TargetPawnId, swap->TargetTo);
  }
  if (auto* revival = event.As<core::ResurrectEvent>())
    Appear(state, revival->RevivedPawnId, revival->SpawnPosition, resolved);
  if (auto* duel = event.As<core::DuelEvent>())
    for (Name pawnId : FallenIn(*duel)) Kill(state, pawnId);
}

}  // namespace

// --- what happened ----------------------------------------------------------------------------------------------

void TurnHistoryManager::Started() {
  GameManager& game = GameManager::Instance();
  WhileAlive(game.OnPreTurnResolution, &TurnHistoryManager::CapturePreState);
  // Several of these events can follow one turn. Recording uses up the captured state, so only the
  // first of them adds the turn.
  WhileAlive(game.OnTurnResolved, &TurnHistoryManager::OnTurnResolved);
  // No next turn is prepared after the last one.
  WhileAlive(game.playback().OnTurnPlayed, &TurnHistoryManager::OnTurnResolved);
  WhileAlive(game.OnGameOverEvent, [this](Name) { OnTurnResolved(); });
}

// A turn that is about to be played takes the board back.
void TurnHistoryManager::CapturePreState(const GameState& state) {
  CancelReplay();
  _preState = state;
}

void TurnHistoryManager::OnTurnResolved() {
  const GameManager& game = GameManager::Instance();
  if (game.LastTurnResult && _preState) RecordTurnResult(*game.LastTurnResult);
}

// In a recorded match turns are played in any order, and more than once.
void TurnHistoryManager::RecordTurnResult(core::TurnResult result) {
  // A turn counts one more than the state before it: state 4 leads to turn 5. Without a captured
  // state the length of the list decides, so three entries give turn 4.
  int number = (_preState ? _preState->TurnNumber : static_cast<int>(_history.size())) + 1;
  // Finds the first entry whose number isn't lower. With turns 1, 2 and 4, a new 3 is inserted
  // before 4, while another 2 overwrites the old one. The iterator is taken anew from the
  // insertion, which may have moved the whole list.
  auto place = std::ranges::lower_bound(_history, number, {}, &TurnHistoryEntry::TurnNumber);
  if (place == _history.end() || place->TurnNumber != number) place = _history.emplace(place);
  *place = {number, std::exchange(_preState, std::nullopt).value_or(GameState()), std::move(result)};
  OnHistoryUpdated.Raise();
}

// The result points into the list and holds only until that changes.
const TurnHistoryEntry* TurnHistoryManager::FindTurn(int turnNumber) const {
  auto found = std::ranges::find(_history, turnNumber, &TurnHistoryEntry::TurnNumber);
  return found == _history.end() ? nullptr : &*found;
}

CategorizedEntries TurnHistoryManager::GetCategorizedEntries(int turnNumber) const {
  const GameManager& game = GameManager::Instance();
  CategorizedEntries entries;
  if (const TurnHistoryEntry* turn = FindTurn(turnNumber))
    for (HistoryDisplayEntry& line : CategorizeEvents(*turn, game)) entries[line.Category].push_back(std::move(line));
  return entries;
}

std::vector<TurnHistoryEntry> TurnHistoryManager::HandOver() {
  // A turn whose result is known but not yet recorded would otherwise be lost with the scene.
  OnTurnResolved();
  return std::move(_history);
}

void TurnHistoryManager::GoOnWith(std::vector<TurnHistoryEntry> turns) {
  _history = std::move(turns);
  OnHistoryUpdated.Raise();
}

void TurnHistoryManager::Clear() {
  // Stops a replay without drawing the match again, unlike CancelReplay.
  CancelReplayImmediate();
  _history.clear();
  _preState.reset();
  OnHistoryUpdated.Raise();
}

void TurnHistoryManager::ClearInScene() {
  if (auto* history = engine::World::Current().Find<TurnHistoryManager>()) history->Clear();
}

void TurnHistoryManager::CancelReplayInScene() {
  if (auto* history = engine::World::Current().Find<TurnHistoryManager>()) history->CancelReplay();
}

GameState TurnHistoryManager::ComputeStateBeforeEvent(const TurnHistoryEntry& entry, int firstEventIndex) {
  GameState state = entry.PreState;
  // Events below the index count as done: for 3 these are 0, 1 and 2. An index past the end gives
  // the whole turn, 0 the untouched early state.
  for (int i = 0; i < std::min(firstEventIndex, static_cast<int>(entry.Result.Events.size())); ++i)
    if (const auto& event = entry.Result.Events[static_cast<std::size_t>(i)])
      ApplyEventToState(state, *event, entry.Result.NewState);
  return state;
}

// --- once more --------------------------------------------------------------------------------------------------

void TurnHistoryManager::SetReplaying(bool isReplaying) {
  _isReplaying = isReplaying;
  // The session's flag follows the own one, but can also be set by others; that's why cancelling
  // asks only the own one.
  GameManager::Instance().isReplayingHistory = isReplaying;
}

void TurnHistoryManager::ShowMatch() const {
  if (GameManager& game = GameManager::Instance(); !LiveResolutionOwnsBoard()) game.DrawBoard();
}

void TurnHistoryManager::StartReplay(int turnNumber, std::vector<int> eventIndices) {
  const TurnHistoryEntry* entry = FindTurn(turnNumber);
  if (!entry || eventIndices.empty() || LiveResolutionOwnsBoard()) return;
  if (GameManager::Instance().isReplayingHistory && !_isReplaying) return;  // the end screen shows the last turn
  // Goes before the flag is set, since it clears the flag itself.
  CancelReplayImmediate();
  SetReplaying(true);
  // Replay takes the first index as the earliest and searches the rest by halves, so both need the
  // order.
  std::sort(eventIndices.begin(), eventIndices.end());
  // The sequence gets its own copy of the entry and doesn't depend on the list while it runs.
  _replay = Start(Replay(*entry, std::move(eventIndices)));
}

// The outcome stays on the board until somebody takes it away.
Sequence TurnHistoryManager::Replay(TurnHistoryEntry entry, std::vector<int> eventIndices) {
  GameManager& game = GameManager::Instance();
  // With events 2 and 5 chosen, 0 and 1 are already applied here, while 3 and 4 are left out of
  // the playback.
  GameState before = ComputeStateBeforeEvent(entry, eventIndices.front());
  // The rebuilt state doesn't follow which pickups were taken, so none are shown.
  before.EnergyPickups.clear();
  game.HidePlans();
  if (game.board) game.board->RenderBoard(before);
  co_await engine::NextFrame();
  core::TurnEvents events;
  for (int index = 0; const auto& event : entry.Result.Events) {
    bool tellsPhases = event && event->As<core::DuelPhaseMarkerEvent>();  // without them no duel has its turn
    if (tellsPhases || std::ranges::binary_search(eventIndices, index)) events.push_back(event);
    ++index;
  }
  Ref<AnimationPlayer> player = game.animations;
  if (!player) co_return;
  // Takes replay mode and overrides back when the sequence's frame goes away, at its end or
  // earlier. The player holds pointers to `before` and `entry`; this object is declared after both
  // and so is destroyed before them.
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
  if (!_isReplaying) return;
  _linger.Stop();
  _replay.Stop();
  GameManager& game = GameManager::Instance();
  // Once a live turn is resolving, the animations belong to it and must go on.
  if (game.animations && !LiveResolutionOwnsBoard()) game.animations->StopAllAnimations();
  SetReplaying(false);
}

// Drawing the board takes the ghosts of the plan away, and they only come back after a replay.
void TurnHistoryManager::CancelReplay() {
  if (!_isReplaying) return;
  // The flag has to fall before the board is drawn, so that the drawing belongs to the match
  // again.
  CancelReplayImmediate();
  ShowMatch();
}

void TurnHistoryManager::CancelReplayWithLinger() {
  if (!_isReplaying || LiveResolutionOwnsBoard()) return CancelReplayImmediate();
  // The own flag stays set while the outcome lingers, so a new turn or another cancel can still
  // end it early.
  _replay.Stop();
  if (GameManager& game = GameManager::Instance(); game.animations) game.animations->StopAllAnimations();
  // A repeated call starts the waiting time again.
  _linger.Restart(*this, Linger());
}

Sequence TurnHistoryManager::Linger() {
  co_await engine::Seconds(LingerDuration);
  SetReplaying(false);
  ShowMatch();
}

}  // namespace match
