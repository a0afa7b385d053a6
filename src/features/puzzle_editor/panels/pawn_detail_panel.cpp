/*
 * Shows the selected pawn and passes edits of it on to the session. Refresh fills the whole panel
 * from the draft and hides it when no pawn is selected. The pawn's states are shown as cards or,
 * where the card can't be spawned, as simpler rows, each addressing its state by index. Adding a
 * state goes through a picker if one can be made; otherwise a default state is appended directly.
 */
#include "features/puzzle_editor/panels/pawn_detail_panel.h"

#include "features/puzzle_editor/editor_assets.h"
#include "features/puzzle_editor/panels/editing_face.h"
#include "features/puzzle_editor/panels/pawn_palette.h"
#include "features/puzzle_editor/states/state_card_view.h"
#include "features/puzzle_editor/states/state_picker_view.h"
#include "ui/loc/loc.h"

namespace features {

using base::Format;

void PawnDetailPanel::Wire() {
  if (pawnDetailLevelDropdown)
    WhileAlive(pawnDetailLevelDropdown->changed,
               [this](int option) { session().SetSelectedLevel(EditorLevelOf(option)); });
  if (pawnDetailDeadToggle)
    WhileAlive(pawnDetailDeadToggle->changed, [this](bool isDead) { session().SetSelectedDead(isDead); });
  WhenClicked(pawnDetailRepositionButton, *this, [this] {
    session().isRepositioning = !session().isRepositioning;
    UpdateRepositionButtonLabel();
  });
  WhenClicked(pawnDetailRemoveButton, *this, [this] { session().RemoveSelectedPawn(); });
  WhenClicked(addEffectButton, *this, &PawnDetailPanel::OnAddEffectClicked);
  // Remembered durations belong to one puzzle and are dropped when another is opened.
  WhileAlive(session().opened, [this] { _lastFiniteDuration.clear(); });
}

void PawnDetailPanel::Refresh() {
  const core::PuzzlePawnData* pawn = session().GetSelectedPawn();
  // The pointer serves as the condition: no pawn, no panel.
  object().SetActive(pawn);
  if (!pawn) return;
  const SummonRules& pawns = draft().summons;
  SetSprite(pawnDetailPortrait, EditorPortrait(pawns, pawn->PawnId, pawn->Level));
  SetText(pawnDetailHeader,
          Format("{0} @ ({1},{2})", pawns.PawnDisplayName(pawn->PawnId), pawn->Position.X, pawn->Position.Y));
  // For a summoned creature the dropdown shows level 1 and can't be changed.
  ShowEditorLevel(pawnDetailLevelDropdown, pawn->Level, pawns.IsSummon(pawn->PawnId));
  SetChecked(pawnDetailDeadToggle, pawn->StartsDead);
  // A king can't be set to begin dead, so the toggle is hidden for it.
  SetActive(pawnDetailDeadToggle, !pawns.IsKing(pawn->PawnId));
  UpdateRepositionButtonLabel();
  RefreshEffectRows(*pawn);
}

void PawnDetailPanel::UpdateRepositionButtonLabel() {
  SetText(repositionLabel, session().isRepositioning ? ui::Loc::T("puzzleeditor.cancel_x")
                                                     : ui::Loc::TOr("puzzleeditor.reposition", "↔ Repositionner"));
}

// --- its states -------------------------------------------------------------------------------------------------

void PawnDetailPanel::RefreshEffectRows(const core::PuzzlePawnData& pawn) {
  if (!statusEffectsContainer) return;
  // Rows know their state only by index, so they are all built anew to match the list after an
  // addition or a removal.
  statusEffectsContainer->ClearChildren();
  for (int index = 0; index < std::ssize(pawn.StatusEffects); ++index) AddEffectRow(index);
  // At the maximum number of states the button disappears, which is what keeps OnAddEffectClicked
  // from exceeding it.
  SetActive(addEffectButton, std::ssize(pawn.StatusEffects) < PuzzleStateCatalog::MaxStatesPerPawn);
}

void PawnDetailPanel::AddEffectRow(int index) {
  Ref<engine::Template> cardPrefab = PuzzleEditorStatesSO::Load().cardPrefab;
  if (auto* card = SpawnPart<PuzzleStateCardView>(cardPrefab, statusEffectsContainer, Format("State_{0}", index)))
    return card->Show(index, _lastFiniteDuration);
  if (auto* row =
          SpawnPart<PuzzleEditorEffectRow>(effectRowPrefab, statusEffectsContainer, Format("Effect_{0}", index)))
    return row->Show(index);
  base::LogError("PuzzleEditorUI: effectRowPrefab is null — cannot create status-effect row");
}

void PawnDetailPanel::OnAddEffectClicked() {
  core::PuzzlePawnData* pawn = session().GetSelectedPawn();
  // Once the picker is open the choice is made there, and nothing is added here.
  if (!pawn || TryOpenStatePicker()) return;
  pawn->StatusEffects.push_back({.Type = core::StatusEffectType::Shield, .Value = 1});
  // The change of states makes the earlier solution void; this comes before the refresh so that
  // the panels show it.
  draft().InvalidateSolution();
  session().RefreshAll();
}

bool PawnDetailPanel::TryOpenStatePicker() {
  // Made at the first use and kept. It hangs under the editing face, not under this panel.
  if (!_picker)
    _picker = SpawnPart<PuzzleStatePickerView>(PuzzleEditorStatesSO::Load().pickerPrefab,
                                               object().InParents<EditingFace>(), "PuzzleStatePicker");
  if (_picker) _picker->Open();
  return static_cast<bool>(_picker);
}

}  // namespace features
