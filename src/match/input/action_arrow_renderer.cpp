/*
 * Keeps four sets of arrows: for the selected pawn, for the one under the pointer, for one named
 * from outside, and for all planned pawns at once. Events of the input and Frame choose the pawn;
 * Draw then reads its moves and spells from the board's plans and fills one set with arrows and
 * area marks. The first three sets tell listeners through OnArrowsShown and OnArrowsCleared, the
 * last stays silent. A changed plan goes through RefreshPlan, which draws again what is shown.
 */
#include "match/input/action_arrow_renderer.h"

#include <algorithm>

#include "engine/objects/world.h"
#include "match/board/board_grid.h"
#include "match/board/board_renderer.h"
#include "match/board/contents/planned_views.h"
#include "match/board/planning_input.h"
#include "match/input/spell_area.h"
#include "match/orchestration/game_manager.h"
#include "ui/pointer/input_helper.h"

namespace match {
namespace {

constexpr float samePlace = 0.01f;

// Null until there are both a board and a state, so callers may use either without asking again.
GameManager* RunningMatch() {
  GameManager& game = GameManager::Instance();
  return game.board && game.CurrentState() ? &game : nullptr;
}

// The plan that is shown may be somebody else's.
core::Forecast Foresee(const PlannedViews& plans, const GameState& state, Name playerId) {
  auto isHis = [&](Name pawnId) {
    const Pawn* pawn = state.FindPawn(pawnId);
    return pawn && pawn->PlayerId == playerId;
  };
  // All his moves go in before his spells, whatever order they were planned in.
  core::Plan plan;
  for (const PlannedMove& move : plans.Moves())
    if (isHis(move.pawnId))
      plan.push_back({.Type = core::ActionType::Move, .PawnId = move.pawnId, .TargetPosition = move.to});
  for (const PlannedSpell& cast : plans.Spells())
    if (isHis(cast.pawnId))
      plan.push_back({.Type = core::ActionType::CastSpell,
                      .PawnId = cast.pawnId,
                      .TargetPosition = cast.target,
                      .SpellId = cast.spellId});
  return {state, playerId, plan};
}

}  // namespace

FIELDS_OF(ActionArrowRenderer, (inputController, engine::MayMiss), arrowWidth, arrowTaper, arrowHeadLength,
          arrowHeadWidth, startYOffset, moveEndYOffset, spellEndYOffset, curveHeightPerUnit, curveHeightMin, segments,
          moveColor, spellColor)

// --- what it follows --------------------------------------------------------------------------------------------

void ActionArrowRenderer::Listen() {
  // Listen runs on Started and on Enabled, so an input that isn't there the first time is looked
  // for again.
  if (!inputController) inputController = world().Find<PlanningInput>();
  if (PlanningInput* input = inputController.Get()) {
    WhileEnabled(
        input->OnPawnSelected, [this](const Pawn& pawn) { Select(pawn.Id); }, "selected");
    WhileEnabled(
        input->OnPawnDeselected, [this] { Select({}); }, "deselected");
    WhileEnabled(
        input->OnActionsChanged, [this] { RefreshPlan(); }, "plan");
    WhileEnabled(
        input->OnPlanRestored, [this] { RefreshPlan(); }, "restored");
    WhileEnabled(
        input->OnPawnHovered,
        [this](const Pawn& pawn) {
          // The selected pawn has its arrows in _selection already; a second set would lie on top
          // of them.
          if (pawn.Id != _selectedPawnId) ShowHoverArrows(pawn.Id);
        },
        "hovered");
    WhileEnabled(
        input->OnPawnUnhovered, [this] { ClearHoverArrows(); }, "unhovered");
  }
  GameManager& game = GameManager::Instance();
  WhileEnabled(
      game.OnTurnResolved, [this] { ClearAllArrows(); }, "resolved");
  WhileEnabled(
      game.OnPlansHidden, [this] { HideArrows(); }, "hidden");
}

void ActionArrowRenderer::Frame() {
  GameManager* game = RunningMatch();
  // Without a pointer the hover arrows stay as they are, which is what keeps them after a touch.
  if (!game || !inputController || !ui::InputHelper::HasPointer()) return;
  if (!inputController->hoveredTile) return ClearHoverArrows();
  const PlannedViews& plans = game->board->plans();
  Name pawnId = inputController->hoveredPawnId;
  // A pawn without a plan, or no pawn at all, leaves the tile to decide: whoever plans an action
  // there is shown.
  if (!plans.HasPlanOf(pawnId)) pawnId = plans.GetPawnIdForActionPosition(*inputController->hoveredTile);
  // This runs each frame; ShowHoverArrows returns at once while the pawn is the same.
  if (pawnId && pawnId != _selectedPawnId) ShowHoverArrows(pawnId);
  else if (_hoveredPawnId) ClearHoverArrows();
}

void ActionArrowRenderer::Select(Name pawnId) {
  _selectedPawnId = pawnId;
  ClearSelectionArrows();
  if (pawnId) DrawAndTell(pawnId, _selection);
}

// A finger that was lifted leaves nothing: the arrows that it has brought follow the plan until the next touch.
void ActionArrowRenderer::RefreshPlan() {
  // Select draws even where nothing was shown, so the first action planned for the selected pawn
  // gets its arrow. Redraw leaves an empty set alone.
  if (_selectedPawnId) Select(_selectedPawnId);
  if (_showsAll) RefreshPersistentArrows();
  Redraw(_hoveredPawnId, _hover);
  Redraw(_externalPawnId, _external);
}

// --- the four sets ----------------------------------------------------------------------------------------------

bool ActionArrowRenderer::Arrows::Clear() {
  if (IsEmpty()) return false;
  for (Ref<Object> arrow : std::exchange(arrows, {})) engine::Destroy(arrow);
  areas.Clear();
  return true;
}

void ActionArrowRenderer::ShowHoverArrows(Name pawnId) {
  if (pawnId == _hoveredPawnId) return;
  // Has to come before the new id is set, since it empties _hoveredPawnId.
  ClearHoverArrows();
  _hoveredPawnId = pawnId;
  DrawAndTell(pawnId, _hover);
}

void ActionArrowRenderer::ShowArrowsForPawn(Name pawnId) {
  if (!pawnId || pawnId == _externalPawnId) return;
  ClearExternalArrows();
  _externalPawnId = pawnId;
  DrawAndTell(pawnId, _external);
}

void ActionArrowRenderer::SetShowAllArrows(bool enabled) {
  _showsAll = enabled;
  if (enabled) RefreshPersistentArrows();
  else ClearPersistentArrows();
}

void ActionArrowRenderer::RefreshPersistentArrows() {
  ClearPersistentArrows();
  GameManager* game = RunningMatch();
  if (!game) return;
  std::vector<Name> pawnIds;
  auto add = [&](Name pawnId) {
    // Draw shows a pawn's whole plan, so each pawn may be listed just once: one with a move and
    // two spells comes up three times here and would get three sets of arrows. The selected pawn
    // is left to _selection.
    if (pawnId != _selectedPawnId && std::ranges::find(pawnIds, pawnId) == pawnIds.end()) pawnIds.push_back(pawnId);
  };
  for (const PlannedMove& move : game->board->plans().Moves()) add(move.pawnId);
  for (const PlannedSpell& spell : game->board->plans().Spells()) add(spell.pawnId);
  for (Name pawnId : pawnIds) Draw(pawnId, _persistent);
}

void ActionArrowRenderer::ClearSelectionArrows() {
  if (_selection.Clear()) OnArrowsCleared.Raise();
}

void ActionArrowRenderer::ClearHoverArrows() {
  _hoveredPawnId = {};
  if (_hover.Clear()) OnArrowsCleared.Raise();
}

void ActionArrowRenderer::ClearExternalArrows() {
  // Listeners are told even if the pawn had no plan to draw.
  bool hadPawn = static_cast<bool>(std::exchange(_externalPawnId, {}));
  // Clear has to stand first: behind a true hadPawn it would be skipped and the arrows would stay.
  if (_external.Clear() || hadPawn) OnArrowsCleared.Raise();
}

// Forgets the selected pawn and the wish to see all, so a later change of plan brings neither
// back. HideArrows alone keeps these two, and the next RefreshPlan draws them again.
void ActionArrowRenderer::ClearAllArrows() {
  _selectedPawnId = {};
  _showsAll = false;
  HideArrows();
}

void ActionArrowRenderer::HideArrows() {
  ClearSelectionArrows();
  ClearHoverArrows();
  ClearExternalArrows();
  ClearPersistentArrows();
}

// --- a pawn's plan ----------------------------------------------------------------------------------------------

void ActionArrowRenderer::DrawAndTell(Name pawnId, Arrows& arrows) {
  Draw(pawnId, arrows);
  if (!arrows.IsEmpty()) OnArrowsShown.Raise(pawnId);
}

// Listeners hear one event for a set that was shown: shown again if the new plan still gives
// arrows or marks, cleared if it gives none.
void ActionArrowRenderer::Redraw(Name pawnId, Arrows& arrows) {
  if (!arrows.Clear()) return;
  DrawAndTell(pawnId, arrows);
  if (arrows.IsEmpty()) OnArrowsCleared.Raise();
}

void ActionArrowRenderer::Draw(Name pawnId, Arrows& arrows) {
  GameManager* game = RunningMatch();
  if (!game) return;
  auto draw = [&](Position from, Position to, float endOffset, Color color) {
    const BoardGrid& grid = game->board->grid();
    Vec2 start = grid.GridToWorld(from).Flat(), end = grid.GridToWorld(to).Flat();
    // A spell cast on the caster's own tile has no length and so no arrow, but its area is marked
    // below all the same.
    if ((end - start).Length() >= samePlace)
      DrawCurvedArrow(object(), ArrowPath::Over(start, end, endOffset, *this), *this, color, arrows.arrows);
  };
  const PlannedViews& plans = game->board->plans();
  auto move = std::ranges::find(plans.Moves(), pawnId, &PlannedMove::pawnId);
  if (move != plans.Moves().end()) draw(move->from, move->to, moveEndYOffset, moveColor);
  const Pawn* pawn = game->CurrentState()->FindPawn(pawnId);
  for (const PlannedSpell& cast : plans.Spells()) {
    // Stays null for other pawns' spells, for a pawn that the state doesn't know and for a spell
    // that isn't available to him; all of these are skipped.
    const core::Spell* spell = pawn && cast.pawnId == pawnId ? pawn->FindAvailableSpellById(cast.spellId) : nullptr;
    if (!spell) continue;
    // Foreseen with the plan of the pawn's own player, so that the spell is aimed from where the
    // planned moves lead and not from where the pawn stands now.
    core::Forecast forecast = Foresee(plans, *game->CurrentState(), pawn->PlayerId);
    AimedSpell aimed = AimedSpell::In(forecast, *spell, *pawn, cast.target);
    draw(aimed.from, aimed.target, spellEndYOffset, spellColor);
    MarkSpellArea(arrows.areas, aimed, *game->CurrentState(), 0);
  }
}

}  // namespace match
