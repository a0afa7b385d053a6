/*
 * Fills the states tab with an item per state in the catalog, a settings card for the brush and a
 * list of the pawns that carry states. The brush itself lives in the shared tools: clicks and card
 * edits write it there, and Refresh reads it back to draw the borders and the card. Wire must have
 * built the items before Refresh has anything to colour.
 */
#include "features/puzzle_editor/states/state_brush_view.h"

#include "features/parts.h"
#include "ui/style/rgb.h"

namespace features {

using core::StatusEffectType;

// Blue for the player's team, red for the other. The ring around the picker's portrait takes its
// colour from here too.
Color EditorTeamColor(bool isPlayer) { return ui::Rgb(isPlayer ? 0x4D8CFA : 0xF25252); }

void PuzzleStateBrushView::Wire() {
  for (const PuzzleStateDef& state : PuzzleStateCatalog::All()) AddItem(state.Type);
  // The card has redrawn itself by the time it raises this, so storing the brush is enough and no
  // Refresh is asked for.
  if (selectedCard)
    WhileAlive(selectedCard->edited, [this](const EditorTools::StateBrush& brush) { tools().stateBrush = brush; });
}

void PuzzleStateBrushView::AddItem(StatusEffectType type) {
  auto* item = ShowCopy(itemTemplate, grid, "Brush_" + std::string(base::NameOf(type)));
  if (!item) return;
  PuzzleStateCatalog::ShowIcon(item->icon, type);
  item->onClick = [this, type] { SelectBrush(type); };
  item->onBeginDrag = [this, type] { tools().OnStateDragBegin(type); };
  item->onEndDrag = [this] { tools().OnDragEnded(); };
  _brushItems.emplace_back(item, type);
}

void PuzzleStateBrushView::SelectBrush(StatusEffectType type) {
  std::optional<EditorTools::StateBrush>& brush = tools().stateBrush;
  // A newly chosen type starts from the brush's default settings, not from those of the type
  // before it.
  if (brush && brush->type == type) brush.reset();
  else brush = EditorTools::StateBrush{type};
  Refresh();
}

void PuzzleStateBrushView::Refresh() {
  // Changes made while another tab is open show at the next Refresh with this one active.
  if (session().ActiveTab() != SidebarTab::States) return;
  const std::optional<EditorTools::StateBrush>& brush = tools().stateBrush;
  for (auto [item, type] : _brushItems) SetBorder(item->background, StateBorderColor(brush && brush->type == type));
  SetActive(selectedCard, brush.has_value());
  if (brush && selectedCard) selectedCard->Show(*brush);
  RefreshStatesBoardList();
}

void PuzzleStateBrushView::RefreshStatesBoardList() {
  if (!boardList) return;
  boardList->ClearChildren();
  for (bool isPlayer : {true, false})
    for (int index = 0; index < std::ssize(draft().Team(isPlayer)); ++index) AddBoardRow({isPlayer, index});
  // Counted after the rows are added, since pawns without states get none and both teams may leave
  // the list empty.
  SetActive(boardHeader, boardList->ChildCount() > 0);
}

void PuzzleStateBrushView::AddBoardRow(PuzzlePawnSlot slot) {
  // Needs a slot that holds a pawn, as the loop over the teams gives.
  const core::PuzzlePawnData& pawn = *draft().PawnIn(slot);
  auto* row = pawn.StatusEffects.empty() ? nullptr : ShowCopy(boardRowTemplate, boardList, "Row_" + pawn.PawnId);
  if (!row) return;
  SetColor(row->teamDot, EditorTeamColor(slot.isPlayer));
  SetText(row->nameText, draft().summons.PawnDisplayName(pawn.PawnId));
  // A row has a fixed set of icons. With three of them, a pawn with one state hides the last two,
  // and a pawn with five shows its first three.
  for (std::size_t i = 0; i < row->icons.size(); ++i) {
    SetActive(row->icons[i], i < pawn.StatusEffects.size());
    if (i < pawn.StatusEffects.size()) PuzzleStateCatalog::ShowIcon(row->icons[i], pawn.StatusEffects[i].Type);
  }
  WhenClicked(row->button, *row, [this, slot] { session().InspectPawn(slot); });
}

}  // namespace features
