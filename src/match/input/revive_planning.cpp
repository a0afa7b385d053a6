/*
 * Lets the selected pawn plan the return of a fallen one. Begin stores the fallen pawn's id and
 * takes back the revival planned before, ReviveAt turns a tile into an order and hands it to the
 * plan editing, and Cancel goes back to the plain selection. The id in the shared input ties these
 * steps together: marks and offers are worked out from it, so it has to be set before ShowRevivals
 * runs, and ReviveAt does nothing without it.
 */
#include "match/input/revive_planning.h"

#include <algorithm>

#include "content/device/device_platform.h"
#include "match/board/board_grid.h"
#include "match/board/board_renderer.h"
#include "match/input/board_pointer.h"
#include "match/input/pawn_selection.h"
#include "match/input/plan_editing.h"
#include "match/input/selection_marks.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/planning/own_plan.h"
#include "match/orchestration/planning/shown_plan.h"
#include "match/orchestration/planning/turn_planning.h"
#include "ui/loc/loc.h"

namespace match {

using core::ActionType, core::GameAction, ui::Loc;

void RevivePlanning::Begin(const Pawn& fallen) {
  const Pawn* reviver = _input.SelectedPawn();
  if (!reviver) return;
  _input.reviveTargetId = fallen.Id;
  _input.SetState(InputState::ReviveTileTargeting);
  DropPlannedRevival();  // not before: the king's sheet would show the plan anew, without this choice
  _selection.ClearMarks();
  _marks.ShowRevivals(*reviver);
}

// With no revival to take back it stops early, so the plan isn't drawn again and listeners hear of
// no change.
void RevivePlanning::DropPlannedRevival() {
  GameManager& game = GameManager::Instance();
  if (!game.planning().TakeBackRevival(_input.selectedPawnId)) return;
  ShowPlan(game);
  _input.OnActionsChanged.Raise();
}

// The id and the state are reset before the event, so listeners already find the plain selection.
// The revival that Begin took back isn't planned again here.
void RevivePlanning::Cancel() {
  _input.reviveTargetId = {};
  _input.SetState(InputState::PawnSelected);
  _selection.ClearMarks();
  if (const Pawn* pawn = _input.SelectedPawn()) _marks.ShowMoves(*pawn);
  _input.OnActionsChanged.Raise();
}

void RevivePlanning::ReviveAt(Position tile) {
  const Pawn* reviver = _input.SelectedPawn();
  if (!reviver || !_input.reviveTargetId) return;
  tile = SnapToReviveTile(tile);
  OwnPlan plan(GameManager::Instance());
  GameAction revival{.Type = ActionType::Resurrect,
                     .PawnId = reviver->Id,
                     .TargetPosition = tile,
                     .TargetPawnId = _input.reviveTargetId};
  std::vector<OwnPlan::Revival> offered = plan.Revivals(*reviver, _input.reviveTargetId);
  auto chosen = std::ranges::find(offered, tile, &OwnPlan::Revival::tile);
  // An offered tile brings its own finished order. Another one must be at most one step from where
  // the plan has the reviver, free, and without objection from Check, or the click is dropped
  // silently.
  if (chosen != offered.end()) revival = chosen->order;
  else if (plan.TileOf(*reviver).DistanceTo(tile) > 1 || !plan.IsFreeForRevival(tile) || plan.Check(revival)) return;
  std::string title = Loc::TOr("toast.title.revive", "Résurrection impossible");
  if (plan.CollidesWith(revival)) return PlanEditing::Refuse(title, PlanEditing::CollisionText());
  _editing.Ask({.action = revival, .title = std::move(title), .accepted = [this] {
                  _input.OnReviveTileConfirmed.Raise();
                  _selection.Drop();
                }});
}

Position RevivePlanning::SnapToReviveTile(Position tile) const {
  if (!content::DevicePlatform::IsMobile() || _pointer.simulated || _marks.revivals.Has(tile)) return tile;
  const BoardGrid& grid = GameManager::Instance().board->grid();
  auto place = [&grid](Position at) { return grid.GridToWorld(at).Flat(); };
  // Starts at 0.85 of the distance between neighbouring tiles and shrinks to each closer hit, so
  // the nearest offer wins. With neighbours 1 apart, an offer at 0.6 is taken and a later one at
  // 0.7 is skipped; with none inside the radius the tile stays as it was.
  float radius = 0.85f * std::max((place({1, 0}) - place({0, 0})).Length(), 0.01f);
  for (Position offered : _marks.revivals.Tiles()) {
    float distance = (place(offered) - _pointer.TilePlace()).Length();
    if (distance >= radius) continue;
    radius = distance;
    tile = offered;
  }
  return tile;
}

}  // namespace match
