/*
 * Puts ready-made boards into the shared session for lessons and trailers, and clears the session
 * for the puzzle editor. Start is the common path: it breaks off the running turn, forgets the
 * puzzle, switches the mode, and then installs and draws the new state. The other methods change
 * who is played on a board that already stands. SwitchOffAI and Leave belong together, as Leave
 * restores the setting that SwitchOffAI saved.
 */
#include "match/orchestration/solo/staged_match.h"

#include "base/log.h"
#include "base/text.h"
#include "core/rules/energy_tiles.h"
#include "core/rules/turn_resolver.h"
#include "match/board/board_renderer.h"
#include "match/board/contents/energy_orbs.h"
#include "match/board/ground/map_manager.h"
#include "match/board/pawns/board_pawns.h"
#include "match/orchestration/puzzles/puzzle_flow.h"

namespace match {

void StagedMatch::StartLessonMatch(GameState state, const content::MapData* map) {
  if (_match.mapManager && map) _match.mapManager->LoadMap(*map);
  _match.HideCompanions();
  SwitchOffAI();
  _match.SkipResultFilter = true;
  _match.ScriptedSoloActions.clear();
  Start(GameMode::Lesson, std::move(state), "player1");
}

void StagedMatch::Start(GameMode mode, GameState state, Name controlledPlayerId) {
  _match.IsPuzzlePlayLocked = false;
  _match.BreakOffTurn();
  _puzzles.Forget();
  _match.Run(mode);
  _match.localPlayerId = controlledPlayerId;
  // The size must be read here, because the state is moved into the session further down.
  _match.mirror = {.BoardWidth = state.Width(), .BoardHeight = state.Height()};
  core::SpawnEnergyPickups(state);
  core::TurnResolver::EnsurePassiveSpellEffects(state);
  _match.SetCurrentState(std::move(state));
  _match.PlanOffline();
  _match.DrawBoard();
  // Pawns and orbs are shown again in case an earlier scene left them hidden.
  if (_match.board) {
    _match.board->pawns().SetAllVisible(true);
    _match.board->orbs().SetEnergyVisible(true);
  }
  _match.OnTurnResolved.Raise();
}

std::optional<core::PlayerActions> StagedMatch::SetControlledPlayerForTrailer(
    Name playerId, std::optional<core::PlayerActions> restore) {
  if (!_match.CurrentState() || !_match.actionServer) return std::nullopt;
  std::optional<core::PlayerActions> before;
  // The plan is copied out, because Reset on the same server follows and the caller is to get the
  // plan as it was.
  if (const core::PlayerActions* plan = _match.actionServer->GetPendingActions()) before = *plan;
  _match.localPlayerId = playerId;
  _match.TurnSubmitted = false;
  _match.actionServer->Reset(playerId);
  if (restore) _match.actionServer->RestorePendingActions(std::move(*restore));
  _match.DrawBoard();  // its rings tell the own side
  _match.OnTurnResolved.Raise();
  return before;
}

void StagedMatch::DebugSwapTeam() {
  GameState* state = _match.State();
  if (!state || state->Players.empty()) return;
  auto turnedBy = [state](int steps) {
    return PositionMirror{.RotationSteps = steps, .BoardWidth = state->Width(), .BoardHeight = state->Height()};
  };
  // Turns the board back to its unrotated form first: a rotation of 1 gets 3 more steps, which
  // makes a full turn of 4. The next side's rotation can then be applied from a known start.
  turnedBy(4 - _match.mirror.EffectiveRotation()).MirrorGameStateInPlace(*state);
  const core::Player* local = _match.GetLocalPlayer();
  // Players lie in one row in memory, so local[1] is the next one. After the last player, or when
  // no local one is found, the first is taken.
  const core::Player& next = local && local != &state->Players.back() ? local[1] : state->Players.front();
  int debugOffset = _match.mirror.DebugRotationOffset;
  // Without a map definition only slot 1 looks from the far side, which is 2 steps or half a turn.
  _match.mirror = turnedBy(state->Map ? state->Map->GetRotationSteps(next.SlotIndex) : next.SlotIndex == 1 ? 2 : 0);
  // The new mirror starts without the debug offset, so it is carried over before the board is
  // turned.
  _match.mirror.DebugRotationOffset = debugOffset;
  _match.mirror.MirrorGameStateInPlace(*state);
  _match.localPlayerId = next.Id;
  _match.TurnSubmitted = false;
  if (_match.actionServer) _match.actionServer->Reset(next.Id);
  base::LogInfo(base::Format("[DebugSwapTeam] Now playing as {0} (slot {1}), Rotation={2}", next.Id, next.SlotIndex,
                             _match.mirror.EffectiveRotation()));
}

// A test play may be left in the middle of a turn.
void StagedMatch::EnterPuzzleEditMode() {
  _match.BreakOffTurn();
  _puzzles.Forget();
  _match.Run(GameMode::PuzzleEdit);
  _match.localPlayerId = "player1";
  _match.DropCurrentState();
}

void StagedMatch::SwitchOffAI() {
  // Only the first call saves the setting; a second one would otherwise save the true written
  // below.
  if (!_disableAIBefore) _disableAIBefore = _match.DisableAI;
  _match.DisableAI = true;
}

void StagedMatch::Leave() {
  // The saved value is taken out and emptied, so a second Leave, or one without SwitchOffAI, keeps
  // DisableAI as it is.
  _match.DisableAI = std::exchange(_disableAIBefore, std::nullopt).value_or(_match.DisableAI);
  _match.SkipResultFilter = false;
  _match.ScriptedSoloActions.clear();
}

}  // namespace match
