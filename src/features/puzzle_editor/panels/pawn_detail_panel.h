/*
 * Declares the panel for the selected pawn's details. It holds no copy of the pawn: each refresh
 * fetches it from the session, and edits go back there or into the draft.
 */
#pragma once
// The selected pawn: its level, whether it begins dead, its states; and how to move or remove it.

#include "engine/ui/dropdown.h"
#include "features/puzzle_editor/editor_part.h"
#include "features/puzzle_editor/states/state_card_view.h"

namespace features {

// A declaration is enough for the reference below; the source file includes the full type.
class PuzzleStatePickerView;

class PawnDetailPanel : public EditorPart {
 public:
  Ref<Picture> pawnDetailPortrait;
  Ref<Text> pawnDetailHeader, repositionLabel;
  Ref<engine::Dropdown> pawnDetailLevelDropdown;
  Ref<engine::Toggle> pawnDetailDeadToggle;
  Ref<Button> pawnDetailRepositionButton, pawnDetailRemoveButton, addEffectButton;
  Ref<Object> statusEffectsContainer;
  Ref<engine::Template> effectRowPrefab;
  FIELDS(PawnDetailPanel, pawnDetailPortrait, pawnDetailHeader, repositionLabel, pawnDetailLevelDropdown,
         pawnDetailDeadToggle, pawnDetailRepositionButton, pawnDetailRemoveButton, addEffectButton,
         statusEffectsContainer, effectRowPrefab)

 private:
  void Wire() override;
  void Refresh() override;
  void UpdateRepositionButtonLabel();
  void RefreshEffectRows(const core::PuzzlePawnData& pawn);
  void AddEffectRow(int index);
  void OnAddEffectClicked();
  bool TryOpenStatePicker();

  Ref<PuzzleStatePickerView> _picker;
  // Handed to each state card as it is shown. It lives here because the cards are cleared at each
  // refresh.
  FiniteDurations _lastFiniteDuration;
};

}  // namespace features
