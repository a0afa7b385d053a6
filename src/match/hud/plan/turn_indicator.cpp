/*
 * Lays the turn's plan out in rows and keeps the panel's size, visibility and marks in step with
 * the game. ConfigureTurnIndicatorForPuzzle settles how many rows and header slots are active, and
 * FillTurnIndicatorRows assigns pawns to them. Cancelling, marking and hovering then ask the rows
 * which pawn they hold, so they depend on the last filling. A clone shows a plan with its buttons
 * disabled and its header dropped.
 */
#include "match/hud/plan/turn_indicator.h"

#include "base/maths.h"
#include "content/device/device_platform.h"
#include "engine/ui/canvas.h"
#include "match/board/board_renderer.h"
#include "match/board/contents/planned_views.h"
#include "match/hud/widgets/hud_icon_button.h"
#include "match/input/action_arrow_renderer.h"
#include "match/input/player_input_controller.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/planning/turn_planning.h"
#include "match/orchestration/puzzles/puzzle_flow.h"
#include "ui/pointer/input_helper.h"

namespace match {
namespace {

// Children from the given index on are switched off, not removed, so a later call with a higher
// count brings them back.
void ShowFirstChildren(Object* parent, int count) {
  if (!parent) return;
  for (Object* child : parent->Children()) child->SetActive(static_cast<int>(child->SiblingIndex()) < count);
}

void MirrorPlace(engine::Transform& place) {
  Vec2 min = place.AnchorMin(), max = place.AnchorMax(), at = place.AnchoredPosition();
  place.SetAnchors({1 - max.x, min.y}, {1 - min.x, max.y});
  place.SetPivot({1 - place.Pivot().x, place.Pivot().y});
  place.SetAnchoredPosition({-at.x, at.y});
}

// The rules may choose the tile: the ghost shows it.
Position TileOfRevival(const core::GameAction& revival) {
  // Without a board, or without a ghost for this pawn, the tile named in the order is used.
  if (const auto& board = GameManager::Instance().board)
    for (const PlannedArrival& ghost : board->plans().Revives())
      if (ghost.pawnId == revival.TargetPawnId) return ghost.tile;
  return revival.TargetPosition;
}

}  // namespace

void TurnIndicator::Enabled() {
  // The button remembers its row and not a pawn, because rows are filled anew; the pawn is looked
  // up at the click.
  for (int i = 0; i < std::ssize(actionRows); ++i)
    if (actionRows[i] && actionRows[i]->cancelButton)
      WhileEnabled(actionRows[i]->cancelButton->clicked, [this, i] { OnCancelRowClicked(i); });
  if (showAllArrowsToggle && Hud())
    WhileEnabled(showAllArrowsToggle->clicked, [this] { Hud()->ToggleShowAllArrows(); });
}

// --- its shape --------------------------------------------------------------------------------------------------

bool TurnIndicator::ConfigureTurnIndicatorForPuzzle(GameManager& game) {
  // Between 1 and 3 rows: 0 actions still leave one row, and 5 give three.
  int rows = base::Clamp(game.puzzles().PuzzleActionsPerTurn(), 1, 3);
  // Stores the new number and compares it with the old in one step. The field starts at -1, so the
  // first call always lays the panel out.
  if (std::exchange(_configuredRows, rows) == rows) return false;
  ShowFirstChildren(infoMoveParent.Get(), rows);
  ShowFirstChildren(headerActionsParent.Get(), rows);
  // The list may hold fewer heights than there are rows; then its last one is used, and an empty
  // list leaves the size alone. With the default heights, 2 rows take the second entry, 208. The
  // width is kept.
  if (int known = std::min<int>(rows, std::ssize(turnIndicatorHeights)); known > 0)
    transform().SetSize({transform().Size().x, turnIndicatorHeights[known - 1]});
  return true;
}

std::vector<Ref<Object>> TurnIndicator::HeaderPills() const {
  std::vector<Ref<Object>> pills;
  if (!headerActionsParent) return pills;
  // Slots that ConfigureTurnIndicatorForPuzzle has switched off are left out, as are slots without
  // a pill.
  for (const Object* slot : headerActionsParent->Children())
    if (Object* pill = slot->IsActiveSelf() ? slot->Find("Pill") : nullptr) pills.push_back(pill);
  return pills;
}

// A phone has no room for it beside the selected pawn's sheet.
void TurnIndicator::UpdateMobileTurnIndicatorVisibility() {
  bool makesWay =
      content::DevicePlatform::IsMobile() && mobileHideTurnIndicatorOnSelect && Input() && Input()->SelectedPawn();
  // The reference doubles as the mark that the panel is hidden now, so the group is touched only
  // when that changes.
  if (makesWay == static_cast<bool>(_indicatorMobileGroup)) return;
  engine::Group& group = engine::GroupOf(object());
  // The object stays active and is only made transparent; it must also let the pointer through, or
  // it would still catch taps meant for what lies beneath.
  group.alpha = makesWay ? 0 : 1;
  group.isInteractable = group.blocksPointer = !makesWay;
  _indicatorMobileGroup = makesWay ? &group : nullptr;
}

float TurnIndicator::TurnIndicatorTop() const {
  // The pivot says which share of the height lies below the position. At y 100 with height 208 and
  // pivot 0.5, the top is at 100 + 104 = 204.
  return transform().AnchoredPosition().y + transform().Size().y * (1 - transform().Pivot().y);
}

TurnIndicator* TurnIndicator::CloneTurnIndicator(bool mirrored) const {
  Object& copy = *engine::Clone(object(), object().Parent(), mirrored ? "CasterTurnRed" : "CasterTurnBlue");
  copy.MoveAfter(object());
  // Inactive buttons are included, since a row that is hidden now may be switched on in the copy
  // later.
  for (engine::Button* button : copy.AllInChildren<engine::Button>(engine::Inactive::Include))
    button->isInteractable = false;
  if (mirrored) MirrorPlace(copy.transform());
  auto* indicator = copy.Get<TurnIndicator>();
  engine::SetActive(indicator->showAllArrowsToggle, false);
  indicator->DropHeader();
  return indicator;
}

// A watcher reads turn and energy in the players' bar; what is lower covers less of the board's surroundings.
void TurnIndicator::DropHeader() {
  Object* header = object().Find("Header");
  if (!header || !infoMoveParent) return;
  engine::Transform& rows = infoMoveParent->transform();
  // The rows get the same margin above as below, and the panel shrinks by the difference. With 8
  // below and 60 above, height is 52: the upper margin becomes 8 and the panel loses 52, so rows
  // stretched between the two margins keep their own height.
  float edge = rows.OffsetMin().y, height = -rows.OffsetMax().y - edge;
  header->SetActive(false);
  rows.SetOffsets(rows.OffsetMin(), {rows.OffsetMax().x, -edge});
  SetSize(object(), transform().Size() - Vec2{0, height});
}

// --- its rows ---------------------------------------------------------------------------------------------------

void TurnIndicator::FillTurnIndicatorRows(std::span<const core::GameAction> actions, const GameState& state,
                                          bool showCancel) {
  PlannedRows planned = RowsOf(actions);
  for (PlannedRow& row : planned)
    if (row.second && row.second->Type == core::ActionType::Resurrect) row.target = TileOfRevival(*row.second);
  // Rows beyond the plan are filled with an empty one, which clears the pawn that they held
  // before. Planned rows beyond those of the panel are not shown.
  for (std::size_t i = 0; i < actionRows.size(); ++i)
    if (actionRows[i]) actionRows[i]->Fill(i < planned.size() ? planned[i] : PlannedRow(), state, showCancel);
  auto* look = showAllArrowsToggle ? showAllArrowsToggle->object().Get<HudIconButton>() : nullptr;
  if (look && Hud()) look->SetDimmed(!Hud()->ShowsAllArrows());
}

Name TurnIndicator::TurnRowPawnId(int row) const {
  // An index out of range and a missing row both give the empty name, just as a row without a pawn
  // does.
  return row >= 0 && row < std::ssize(actionRows) && actionRows[row] ? actionRows[row]->PawnId() : Name();
}

Object* TurnIndicator::ActionRowCancelRect(Name pawnId) const {
  // The empty name is ruled out, or it would match the first unused row. A row without a cancel
  // button stands in for it with its own object.
  for (const auto& row : actionRows)
    if (pawnId && row && row->PawnId() == pawnId)
      return row->cancelButton ? &row->cancelButton->object() : &row->object();
  return nullptr;
}

void TurnIndicator::OnCancelRowClicked(int row) {
  if (Name pawnId = TurnRowPawnId(row); pawnId && Input()) Input()->CancelPawnActions(pawnId);
}

void TurnIndicator::MarkEditedRow(GameManager& game) {
  if (rowEditFx) rowEditFx->SetActiveRow(EditedActionRow(game));
}

// The selected pawn's own row, else the one that it would get.
int TurnIndicator::EditedActionRow(GameManager& game) const {
  const Pawn* selected = Input() ? Input()->SelectedPawn() : nullptr;
  bool onlyWatches = game.IsLiveSpectator() || game.IsSpectating();
  // No row is marked for those who only watch, while a turn resolves, or once the plan is
  // validated; -1 stands for none.
  if (!selected || onlyWatches || game.IsResolving || game.planning().IsTurnValidated()) return -1;
  int rows = base::Clamp<int>(game.puzzles().PuzzleActionsPerTurn(), 1, std::ssize(actionRows));
  // Two passes: first the pawn's own row, then the first empty one. With A in row 0 and two empty
  // rows, selecting A gives 0 and selecting B gives 1. If all rows belong to others, the result is
  // -1.
  for (Name wanted : {selected->Id, Name()})
    for (int row = 0; row < rows; ++row)
      if (TurnRowPawnId(row) == wanted) return row;
  return -1;
}

void TurnIndicator::UpdateIndicatorRowHover(const GameManager& game) {
  ActionArrowRenderer* arrows = Hud()->arrowRenderer.Get();
  if (game.IsReplayingHistory() || !arrows || !ui::InputHelper::HasPointer()) return;
  Name pawnId = PawnUnderPointer();
  // The arrows change only when the pointer comes to another pawn's row or leaves the rows, not on
  // every frame.
  if (std::exchange(Hud()->focus.hoveredRowPawnId, pawnId) == pawnId) return;
  if (pawnId) arrows->ShowArrowsForPawn(pawnId);
  else arrows->ClearExternalArrows();
}

Name TurnIndicator::PawnUnderPointer() const {
  // Rows without a pawn are skipped, so resting on an empty one counts as resting on none.
  for (const auto& row : actionRows)
    if (engine::IsActive(row) && row->PawnId() && engine::ContainsPixel(row, ui::InputHelper::PointerPosition()))
      return row->PawnId();
  return {};
}

}  // namespace match
