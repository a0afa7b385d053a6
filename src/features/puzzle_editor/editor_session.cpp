/*
 * Changes the draft on behalf of the panels and tells them through events what to show anew. Edits
 * to pawns end in AfterPawnsChanged, which drops the stored solution, tidies the summons and only
 * then raises `changed`. Smaller edits raise a narrower event, so that not everything is rebuilt.
 * The selection is a slot in the draft, so it has to be reset or renewed whenever pawns go.
 */
#include "features/puzzle_editor/editor_session.h"

#include "ui/loc/loc.h"
#include "ui/sound/ui_sfx.h"

namespace features {

using core::PuzzlePawnData, ui::SoundManager, ui::Sounds;

void EditorSession::Open(core::PuzzleData puzzle) {
  draft.Open(std::move(puzzle));
  // The old slot belonged to the previous puzzle and must be gone before any listener runs.
  _selection = {};
  isRepositioning = false;
  opened.Raise();
  RefreshAll();
}

void EditorSession::SetRule(PuzzleRule rule, int value) {
  draft.SetRule(rule, value);
  edited.Raise();
}

void EditorSession::SetTab(SidebarTab tab) {
  // exchange hands back the previous tab. Pressing the open Pawns tab again therefore keeps both
  // the selection and a move in progress.
  bool isAnother = std::exchange(_activeTab, tab) != tab;
  if (isAnother || tab != SidebarTab::Pawns) isRepositioning = false;
  if (isAnother) _selection = {};
  RefreshAll();
}

// --- the selected pawn ------------------------------------------------------------------------------------------

void EditorSession::SelectPawn(PuzzlePawnSlot slot) {
  // Set directly, since SetTab would clear the selection and raise `changed` once more. The States
  // tab stays open, as it shows pawns too.
  if (!ShowsPawns()) _activeTab = SidebarTab::Pawns;
  _selection = slot;
  RefreshAll();
}

void EditorSession::InspectPawn(PuzzlePawnSlot slot) {
  SelectPawn(slot);
  inspected.Raise();
}

void EditorSession::Deselect() {
  if (!_selection) return;
  _selection = {};
  isRepositioning = false;
  RefreshAll();
}

void EditorSession::PlacePawn(const std::string& pawnId, bool isPlayer, core::EvolutionLevel level,
                              core::Position tile) {
  draft.Place(pawnId, isPlayer, level, tile);
  _selection = draft.FindPawnAt(tile);
  SoundManager::Sfx(&Sounds::editorUnitPlace);
  AfterPawnsChanged();
}

void EditorSession::MoveSelectedPawnTo(core::Position tile) {
  // Cleared before the checks, so the mode ends even when nothing moves. Dropping a pawn on its
  // own tile keeps the solution.
  isRepositioning = false;
  if (!GetSelectedPawn() || GetSelectedPawn()->Position == tile) return RefreshAll();
  draft.Move(_selection, tile);
  SoundManager::Sfx(&Sounds::editorUnitPlace);
  AfterPawnsChanged();
}

void EditorSession::SetSelectedLevel(core::EvolutionLevel level) {
  PuzzlePawnData* pawn = GetSelectedPawn();
  if (!pawn) return;
  bool isSummon = draft.summons.IsSummon(pawn->PawnId);
  // A summon is held at Bronze whatever level was asked for; the plain refresh lets the panels
  // show that again.
  pawn->Level = isSummon ? core::EvolutionLevel::Bronze : level;
  isSummon ? RefreshAll() : AfterPawnsChanged();
}

void EditorSession::SetSelectedDead(bool startsDead) {
  if (!GetSelectedPawn()) return;
  GetSelectedPawn()->StartsDead = startsDead;
  AfterPawnsChanged();
}

void EditorSession::RemoveSelectedPawn() {
  if (!GetSelectedPawn()) return;
  ui::UiSfx::Replace(&Sounds::editorUnitRemove);
  // The selection is emptied in the same step, so the cleanup does not get the slot of a removed
  // pawn.
  draft.Remove(std::exchange(_selection, {}));
  isRepositioning = false;
  AfterPawnsChanged();
}

void EditorSession::AfterPawnsChanged() {
  draft.InvalidateSolution();
  // Cleanup can remove pawns, so the slot it returns replaces the old one before the panels read
  // it.
  _selection = draft.CleanupOrphanSummons(_selection);
  RefreshAll();
}

// --- its states -------------------------------------------------------------------------------------------------

bool EditorSession::ApplyState(core::StatusEffectType type, int value, int turns) {
  PuzzlePawnData* pawn = GetSelectedPawn();
  if (!pawn) return false;
  bool isApplied = draft.ApplyState(*pawn, type, value, turns);
  RefreshAll();
  if (isApplied) return true;
  SoundManager::Sfx(&Sounds::editorStateFull);
  // Raised after the refresh, because a notice lasts only until the next change and would
  // otherwise vanish at once.
  noticed.Raise("<color=#ffaa66>" + ui::Loc::TOr("puzzleeditor.state.full", "3 états maximum par unité.") + "</color>");
  return false;
}

void EditorSession::RemoveState(int index) {
  PuzzlePawnData* pawn = GetSelectedPawn();
  if (!pawn || index < 0 || index >= std::ssize(pawn->StatusEffects)) return;
  pawn->StatusEffects.erase(pawn->StatusEffects.begin() + index);
  draft.InvalidateSolution();
  RefreshAll();
}

// Raises only tileChanged, so the panel in which the states are being edited is not refreshed
// under the author's hands.
void EditorSession::OnStatesEdited() {
  draft.InvalidateSolution();
  if (PuzzlePawnData* pawn = GetSelectedPawn()) tileChanged.Raise(pawn->Position);
}

}  // namespace features
