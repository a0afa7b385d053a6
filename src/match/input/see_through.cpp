/*
 * Fades pawns whose figures cover the tile under the pointer, and brings them back afterwards.
 * LookAt runs each frame and moves every affected pawn's alpha a step towards its goal, while the
 * list of pale pawns carries the values from one frame to the next. A pawn leaves the list once it
 * is opaque again, and Clear restores all of them at once.
 */
#include "match/input/see_through.h"

#include <algorithm>

#include "base/maths.h"
#include "engine/skeleton/skeleton_hit.h"
#include "match/board/board_grid.h"
#include "match/board/board_renderer.h"
#include "match/board/pawns/board_pawns.h"
#include "match/board/pawns/pawn_figure.h"
#include "match/board/pawns/pawn_maker.h"
#include "match/orchestration/game_manager.h"

namespace match {
namespace {

// From opaque to palest takes (1 - 0.4) / 5 = 0.12 seconds.
constexpr float paleAlpha = 0.4f, changePerSecond = 5;

// Its middle, or one of the halves that lie beside it.
bool Hides(const BoardPawn& pawn, Position tile, BoardRenderer& board) {
  const BoardGrid& grid = board.grid();
  // Only a figure sorted in front of the tile can hide it, which also spares the hit tests on the
  // others.
  if (pawn.Tile() == tile || grid.GetPawnSortingOrder(pawn.Tile()) <= grid.GetPawnSortingOrder(tile)) return false;
  engine::SkeletonGraphic* figure = PawnFigure(pawn.object).Skeleton();
  Vec2 middle = grid.GridToWorld(tile).Flat(), half{grid.GetTileDiamondSize().x / 4, 0};
  return figure && (engine::Covers(*figure, middle) || engine::Covers(*figure, middle - half) || engine::Covers(*figure, middle + half));
}

}  // namespace

void SeeThrough::LookAt(Position tile, const Pawn* pointedAt, const PlanningInput& input) {
  GameManager& game = GameManager::Instance();
  if (!game.board) return;
  // While idle with no pawn under the pointer nothing counts as in the way, so whatever is pale
  // fades back in.
  bool isOfInterest = input.CurrentState != InputState::Idle || pointedAt;
  for (const BoardPawn& pawn : game.board->pawns().All()) {
    auto pale = std::ranges::find(_pale, pawn.data.Id, &Pale::pawnId);
    bool isPointedAt = pointedAt && pointedAt->Id == pawn.data.Id;
    bool isInTheWay = isOfInterest && !isPointedAt && Hides(pawn, tile, *game.board);
    if (!isInTheWay && pale == _pale.end()) continue;
    // Insertion may move the list's storage, so the iterator is taken anew. The entry starts
    // opaque.
    if (pale == _pale.end()) pale = _pale.insert(pale, {pawn.data.Id});
    // The pawn pointed at turns opaque at once, without the fade.
    pale->alpha = isPointedAt ? 1 : base::MoveTowards(pale->alpha, isInTheWay ? paleAlpha : 1, changePerSecond * engine::Time().delta);
    SetPawnAlpha(pawn.object.Get(), pale->alpha);  // also on a new object of the pawn
  }
  // The exact comparison relies on MoveTowards ending on its goal instead of passing it.
  std::erase_if(_pale, [](const Pale& pale) { return pale.alpha == 1; });
}

void SeeThrough::Clear() {
  GameManager& game = GameManager::Instance();
  for (const Pale& pale : std::exchange(_pale, {}))
    if (game.board) SetPawnAlpha(game.board->pawns().GetPawnObject(pale.pawnId), 1);
}

}  // namespace match
