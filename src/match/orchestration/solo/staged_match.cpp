#include "match/orchestration/solo/staged_match.h"

#include "base/log.h"
#include "base/text.h"
#include "core/rules/energy_tiles.h"
#include "core/rules/turn_resolver.h"
#include "match/board/ground/map_manager.h"
#include "match/orchestration/history/turn_history_manager.h"
#include "match/playback/animation_player.h"

namespace match {

void StagedMatch::StartLessonMatch(GameState state, const content::MapData* map) {
  engine::SetTimeScale(1);
  if (_match.mapManager && map) _match.mapManager->LoadMap(*map);
  _match.HideCompanions();
  if (!_match.IsLessonMode) _disableAIBeforeLesson = _match.DisableAI;
  _match.DisableAI = _match.SkipResultFilter = true;
  _match.ScriptedSoloActions.clear();
  StartTrailerMatch(std::move(state), "player1");
  _match.IsLessonMode = true;
}

void StagedMatch::StartTrailerMatch(GameState state, Name controlledPlayerId) {
  _match.IsLessonMode = _match.IsResolving = _match.IsPuzzlePlayLocked = false;
  _match.orchestrator.StopSequences();
  if (_match.animations) _match.animations->StopAllAnimations();
  TurnHistoryManager::ClearInScene();
  _match.gameMode = GameMode::Solo;
  _match.localPlayerId = controlledPlayerId;
  _match.mirror = {.BoardWidth = state.Width(), .BoardHeight = state.Height()};
  core::SpawnEnergyPickups(state);
  core::TurnResolver::EnsurePassiveSpellEffects(state);
  _match.SetCurrentState(std::move(state));
  _match.PlanOffline();
  _match.DrawBoard();
  _match.OnTurnResolved.Raise();
}

std::optional<core::PlayerActions> StagedMatch::SetControlledPlayerForTrailer(Name playerId, std::optional<core::PlayerActions> restore) {
  if (!_match.CurrentState() || !_match.actionServer) return std::nullopt;
  std::optional<core::PlayerActions> before;
  if (const core::PlayerActions* plan = _match.actionServer->GetPendingActions()) before = *plan;
  _match.localPlayerId = playerId;
  _match.TurnSubmitted = false;
  _match.actionServer->Reset(playerId);
  if (restore) _match.actionServer->RestorePendingActions(std::move(*restore));
  _match.OnTurnResolved.Raise();
  return before;
}

void StagedMatch::DebugSwapTeam() {
  GameState* state = _match.State();
  if (!state || state->Players.empty()) return;
  auto turnedBy = [state](int steps) {
    return PositionMirror{.RotationSteps = steps, .BoardWidth = state->Width(), .BoardHeight = state->Height()};
  };
  turnedBy(4 - _match.mirror.EffectiveRotation()).MirrorGameStateInPlace(*state);
  const core::Player* local = _match.GetLocalPlayer();
  const core::Player& next = local && local != &state->Players.back() ? local[1] : state->Players.front();
  int debugOffset = _match.mirror.DebugRotationOffset;
  _match.mirror = turnedBy(state->Map ? state->Map->GetRotationSteps(next.SlotIndex) : next.SlotIndex == 1 ? 2 : 0);
  _match.mirror.DebugRotationOffset = debugOffset;
  _match.mirror.MirrorGameStateInPlace(*state);
  _match.localPlayerId = next.Id;
  _match.TurnSubmitted = false;
  if (_match.actionServer) _match.actionServer->Reset(next.Id);
  base::LogInfo(base::Format("[DebugSwapTeam] Now playing as {0} (slot {1}), Rotation={2}", next.Id, next.SlotIndex,
                             _match.mirror.EffectiveRotation()));
}

void StagedMatch::EnterPuzzleEditMode() {
  _match.gameMode = GameMode::PuzzleEdit;
  _match.localPlayerId = "player1";
  _match.DropCurrentState();
}

void StagedMatch::Leave() {
  if (std::exchange(_match.IsLessonMode, false)) _match.DisableAI = _disableAIBeforeLesson;
  _match.SkipResultFilter = false;
  _match.ScriptedSoloActions.clear();
}

}  // namespace match
