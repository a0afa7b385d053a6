/*
 * Holds the one selected pawn in the shared PlanningInput and keeps its facing, pose, marks and
 * sound in step with it. Select and Drop write the ids first and then call SetState, because its
 * listeners are handed the pawn and spell that those ids lead to. The event for the selection
 * itself comes last, when marks and pose are done.
 */
#include "match/input/pawn_selection.h"

#include "base/random.h"
#include "match/board/board_renderer.h"
#include "match/board/pawns/champion.h"
#include "match/board/pawns/pawn_animations.h"
#include "match/input/selection_marks.h"
#include "match/input/spell_preview.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/online/received_state.h"
#include "match/orchestration/planning/own_plan.h"
#include "ui/sound/sound_manager.h"

namespace match {

static bool HasVoice(const Pawn& pawn) {
  const GameManager& game = GameManager::Instance();
  return !pawn.IsKing && !pawn.IsSummon && !pawn.IsShadow && !game.isLiveSpectator &&
         pawn.PlayerId == game.localPlayerId;
}

bool PawnSelection::MaySelect(const Pawn& pawn) const {
  if (_input.SelectionDisabled || GameManager::Instance().IsPuzzlePlayLocked) return false;
  // An empty id restricts nothing.
  if (_input.RestrictSelectionToPawnId && _input.RestrictSelectionToPawnId != pawn.Id) return false;
  // A locked selection still allows the first choice and choosing the same pawn again, but no
  // change to another.
  return !_input.SelectionLocked || !_input.SelectedPawn() || _input.selectedPawnId == pawn.Id;
}

void PawnSelection::Select(const Pawn& pawn) {
  GameManager& game = GameManager::Instance();
  if (!game.CurrentState() || !MaySelect(pawn)) return;
  // Needs the old id, so it comes before the new one is stored.
  if (_input.selectedPawnId != pawn.Id) TurnBack();
  _input.selectedPawnId = pawn.Id;
  _input.selectedSpellId = {};
  // A move that is asked for later carries this number along.
  _input.selectionTurnNumber = game.CurrentState()->TurnNumber;
  _input.SetState(InputState::PawnSelected);
  PlaySelectSound(pawn);
  ClearMarks();
  _marks.ShowSelected(pawn);
  // Before the event, so that its listeners find the spells.
  if (!pawn.IsKing && pawn.Spells.empty()) RestorePawnSpells(*game.State());
  if (!game.isLiveSpectator) _marks.ShowMoves(pawn);
  Pose(pawn.Id);
  _input.OnPawnSelected.Raise(pawn);
}

bool PawnSelection::SelectPlannedAt(Position tile) {
  OwnPlan plan(GameManager::Instance());
  auto select = [&](const Pawn* pawn) {
    if (!plan.IsSelectable(pawn) || pawn->Id == _input.selectedPawnId) return false;
    Select(*pawn);
    // Select may have refused, so the id is compared instead of assuming success.
    return _input.selectedPawnId == pawn->Id;
  };
  // Who stands there goes before who plans to come; the second is tried only if the first could
  // not be selected or already is.
  return select(plan.state().GetPawnAt(tile)) || select(plan.MoverTo(tile));
}

void PawnSelection::Drop() {
  Pose({});
  // Reads the selected id, which the next line empties.
  TurnBack();
  _input.selectedPawnId = _input.selectedSpellId = _input.reviveTargetId = {};
  _input.selectionTurnNumber = -1;
  _input.SetState(InputState::Idle);
  ClearMarks();
  _input.OnPawnDeselected.Raise();
}

void PawnSelection::TurnBack() {
  GameManager& game = GameManager::Instance();
  if (game.board) game.board->pawns().ResetPawnFacing(_input.selectedPawnId);
}

void PawnSelection::ClearMarks() {
  _preview.Clear();
  _marks.Clear();
}

// Never the same line twice in a row.
void PawnSelection::PlaySelectSound(const Pawn& pawn) {
  const content::PawnSO* champion = GetPawnSO(pawn);
  const content::SkinSO* skin = champion ? champion->DefaultSkin() : nullptr;
  // A voice that accepts the line replaces the sound altogether.
  if (champion && HasVoice(pawn) && requestVoice && requestVoice(pawn.PlayerId, champion->pawnId)) return;
  if (!skin || skin->selectSounds.empty()) return ui::SoundManager::Sfx(&ui::Sounds::pawnSelect);
  std::size_t count = skin->selectSounds.size(), &last = _lastSound[champion->pawnId];
  // Adds 1 to count - 1 and wraps around, which cannot lead back to the same index. With 3 sounds
  // and the last one 1, the sum is 2 or 3, so 2 or 0 follows.
  if (count > 1)
    last = (last + 1 + static_cast<std::size_t>(base::SharedRandom().Below(static_cast<int>(count) - 1))) % count;
  ui::SoundManager::Instance().PlaySound(skin->selectSounds[last]);
}

void PawnSelection::Pose(Name pawnId) {
  GameManager& game = GameManager::Instance();
  if (!game.board) return;
  PawnAnimations& animations = game.board->animations();
  // Posing the same pawn again does not stop it first.
  if (_posingPawnId && _posingPawnId != pawnId)
    animations.StopPawnStateAnimation(std::exchange(_posingPawnId, Name()), PawnStateAnim::Victory);
  // Remembered only if the animation did start, so that nothing is stopped later that never ran.
  if (pawnId && animations.PlayPawnStateAnimation(pawnId, PawnStateAnim::Victory)) _posingPawnId = pawnId;
}

}  // namespace match
