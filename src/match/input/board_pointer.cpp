/*
 * Tells which pawn and tile the pointer means. Place gives the point in the world and Ground the
 * tile below it; Look weighs the figure drawn in front against the tile and sees past the selected
 * pawn where he is in the way. Under wraps Look with a memory: _seen holds the target while the
 * pointer is down in its place, and _pressed lends it to the second press of a double click. Board
 * has to be there before Figure, ShownOn or Living is called, which Look and Under check.
 */
#include "match/input/board_pointer.h"

#include "core/rules/path_finder.h"
#include "engine/graphics/camera.h"
#include "engine/objects/world.h"
#include "engine/skeleton/skeleton_hit.h"
#include "engine/ui/pointers.h"
#include "match/board/board_grid.h"
#include "match/board/board_renderer.h"
#include "match/board/contents/planned_views.h"
#include "match/board/ground/touch_gesture_detector.h"
#include "match/board/pawns/pawn_figure.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/planning/own_plan.h"
#include "ui/pointer/input_helper.h"

namespace match {
namespace {

BoardRenderer* Board() {
  GameManager& game = GameManager::Instance();
  return game.CurrentState() ? game.board.Get() : nullptr;
}

const Pawn* Living(Name pawnId) { return GameManager::Instance().CurrentState()->FindLivingPawn(pawnId); }

// Goes by where the board shows the pawns, which may differ from the state while a move is
// planned. The state is asked only if no living pawn is shown there.
const Pawn* ShownOn(Position tile, BoardRenderer& board) {
  for (const BoardPawn& shown : board.pawns().All())
    if (const Pawn* pawn = shown.Tile() == tile ? Living(shown.data.Id) : nullptr) return pawn;
  return GameManager::Instance().CurrentState()->GetPawnAt(tile);
}

}  // namespace

Vec2 BoardPointer::Place() const {
  if (BoardRenderer* board = simulated ? Board() : nullptr) return board->grid().GridToWorld(*simulated).Flat();
  const engine::Camera* camera = engine::Camera::Main(_input.world());
  return camera ? camera->ScreenToWorld(ui::InputHelper::PointerPosition()) : Vec2();
}

Vec2 BoardPointer::TilePlace() const { return Place() + Vec2{0, _offset}; }

Position BoardPointer::Ground() const {
  BoardRenderer* board = Board();
  return simulated ? *simulated : board ? board->grid().WorldToGrid(Vec3(TilePlace())) : Position::None;
}

// Then whoever stands before it can't be meant.
bool BoardPointer::AsksForTile(Position ground) const {
  return simulated || _input.CurrentState == InputState::ReviveTileTargeting || _input.ForcedTargetTile == ground;
}

BoardPointer::Target BoardPointer::Under() const {
  if (simulated || !Board()) return Look();
  using ui::InputHelper;
  Vec2 pixel = InputHelper::PointerPosition();
  const engine::Clock& clock = _input.world().clock();
  // The frame of the release counts as down, so a click ends on the target that it pressed.
  bool isDown = InputHelper::PrimaryHeld() || InputHelper::PrimaryReleased();
  // Holds only while Under is asked without a gap: seen in frame 99 it is good in frame 100, but
  // not in 101. Before a press the reach is 0, so a pointer that hasn't moved presses what it
  // pointed at the frame before.
  bool isSeen = isDown && _seen && _seen->frame >= clock.frame - 1 && (pixel - _seen->pixel).Length() <= _seen->reach;
  if (!isSeen) {
    Target target = Look();
    _seen = Seen{.pixel = pixel, .pawnId = target.pawn ? target.pawn->Id : Name(), .target = target};
  }
  if (InputHelper::PressedThisFrame()) Press(clock.realTime);
  _seen->frame = clock.frame;
  // Looked up by id each time, because a pointer kept across a turn would dangle. A pawn that has
  // died becomes null while the tile stays.
  _seen->target.pawn = _seen->pawnId ? Living(_seen->pawnId) : nullptr;
  return _seen->target;
}

// Only the first press begins a double click, or who keeps clicking would never be heard.
void BoardPointer::Press(double now) const {
  float reach = Reach();
  Vec2 pixel = _seen->pixel;
  // The second press may land further off than a held one may slip: with a reach of 10 pixels, up
  // to 15.
  if (_pressed && now - _pressed->pressTime < engine::doubleClickWithin &&
      (pixel - _pressed->pixel).Length() <= 1.5f * reach) {
    _seen = _pressed;
    // Slipping is measured from the new press, though the target is that of the first.
    _seen->pixel = pixel;
  } else {
    _seen->pressTime = now;
    _pressed = _seen;
  }
  _seen->reach = reach;
}

// A tap means one tile, however far it may slip.
float BoardPointer::Reach() const {
  auto* gestures = ui::InputHelper::IsTouchActive() ? _input.world().Find<TouchGestureDetector>() : nullptr;
  return gestures ? gestures->Slip() : engine::DragThreshold();
}

BoardPointer::Target BoardPointer::Look() const {
  BoardRenderer* board = Board();
  if (!board) return {};
  Position ground = Ground();
  const Pawn* there = ShownOn(ground, *board);
  auto figure = AsksForTile(ground) ? std::nullopt : Figure();
  if (!figure) return {.pawn = there, .tile = ground};
  const Pawn* selected = _input.SelectedPawn();
  // Figure finds no null pawns, so the first comparison also proves that a pawn is selected, which
  // MayChoose and CanBeMeant rely on.
  bool isInTheWay = figure->pawn == selected && !there && !MayChoose(figure->tile);
  if (!isInTheWay) return *figure;
  if (auto behind = Figure(selected)) return CanBeMeant(*behind) ? *behind : *figure;  // he hides the tile, too
  // The free tile behind him is the target, with the selected pawn named but not as a figure.
  return MayChoose(ground) ? Target{.pawn = selected, .tile = ground} : *figure;
}

bool BoardPointer::CanBeMeant(const Target& behind) const {
  // With a spell in hand it only matters whether the spell reaches the tile.
  if (_input.SelectedSpell()) return MayChoose(behind.tile);
  const GameManager& game = GameManager::Instance();
  OwnPlan plan(game);
  if (game.IsLiveSpectator() || plan.IsSelectable(behind.pawn)) return true;
  const Pawn& selected = *_input.SelectedPawn();
  bool hasMoved = plan.TileOf(selected) != selected.Position;  // his move shouldn't become an attack
  return !hasMoved && MayChoose(behind.tile);
}

bool BoardPointer::MayChoose(Position tile) const {
  const Pawn& selected = *_input.SelectedPawn();
  OwnPlan plan(GameManager::Instance());
  if (const core::Spell* spell = _input.SelectedSpell()) return plan.Reaches(selected, *spell, tile);
  // Neither the tile he stands on nor the one he already plans to go to counts as a choice.
  return _input.CurrentState == InputState::PawnSelected && tile != selected.Position &&
         tile != plan.TileOf(selected) && core::PathFinder::CanMoveTo(plan.state(), selected, tile);
}

std::optional<BoardPointer::Target> BoardPointer::Figure(const Pawn* butNot) const {
  BoardRenderer& board = *Board();
  Vec2 place = Place();
  std::optional<Target> found;
  int foundOrder = 0;
  auto consider = [&](Name pawnId, Ref<Object> object, Position tile, bool isGhost) {
    engine::SkeletonGraphic* figure = engine::IsActive(object) ? PawnFigure(object).Skeleton() : nullptr;
    // The highest sortingOrder wins, and on a tie the one found first: of 5, 7 and 7 the first 7.
    // Pawns are considered before ghosts, so a ghost needs a higher order to win.
    if (!figure || (found && figure->sortingOrder <= foundOrder) || !engine::Covers(*figure, place)) return;
    const Pawn* pawn = Living(pawnId);
    if (!pawn || pawn == butNot) return;
    found = {pawn, tile, !isGhost};
    foundOrder = figure->sortingOrder;
  };
  for (const BoardPawn& pawn : board.pawns().All()) consider(pawn.data.Id, pawn.object, pawn.Tile(), false);
  for (const PlannedMove& move : board.plans().Moves()) consider(move.pawnId, move.ghost, move.from, true);
  return found;
}

}  // namespace match
