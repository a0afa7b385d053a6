/*
 * The test packs the pawns into a small block of tiles and checks that pointer and click agree on
 * which of the overlapping figures is meant. Throng moves the pawns in the match state, redraws
 * the board, and offers two measurements: a pixel on a given figure, and the figure in front at a
 * given pixel. The test computes the expected figure itself from the drawn shapes and sorting
 * orders, then compares it with what the input controller lights and selects.
 */
#include "app/player_in_match.h"
#include "engine/skeleton/skeleton_hit.h"
#include "match/board/board_renderer.h"
#include "match/board/pawns/board_pawns.h"
#include "match/board/pawns/pawn_figure.h"

using namespace match;
using base::Vec2;

namespace {

// Everybody stands in the middle of the board, shoulder to shoulder.
struct Throng : PlayerInMatch {
  explicit Throng(bool isSecondSeat) : PlayerInMatch(isSecondSeat ? GameMode::Online : GameMode::Solo) {
    // Both branches of a conditional must agree in type, so the result of StartDuel is cast to
    // void.
    isSecondSeat ? void(StartDuel()) : WaitUntilPlanning(0);
    int next = 0;
    for (core::Pawn& pawn : Match().State()->Pawns) {
      pawn.Position = {3 + next % 4, 3 + next / 4};
      // Steps of 5 modulo 12 visit all twelve places before repeating: 0, 5, 10, 3 and so on give
      // the tiles (3,3), (4,4), (5,5), (6,3). A thirteenth pawn would land on the first one's
      // tile.
      next += 5;  // sides mixed
      next %= 12;
    }
    Match().DrawBoard();
    Run(0.5);
  }

  BoardPawn& Shown(Name pawnId) { return *Match().board->pawns().Find(pawnId); }
  engine::SkeletonGraphic& Figure(Name pawnId) { return *PawnFigure(Shown(pawnId).object).Skeleton(); }

  // The height is a fraction of the figure's bounds in its current pose, so 0.5 is halfway up. The
  // pixel can still miss the figure, since bounds also enclose gaps.
  Vec2 PixelOn(Name pawnId, float height) {
    base::Rect body = Figure(pawnId).PoseBounds();
    Vec2 place{body.x + body.width / 2, body.y + body.height * height};
    return engine::Camera::Main(world())->WorldToScreen(Figure(pawnId).transform().ToWorld(base::Vec3(place)).Flat());
  }

  // Gives an empty name when no figure covers the pixel.
  Name FrontmostAt(Vec2 pixel) {
    Vec2 place = engine::Camera::Main(world())->ScreenToWorld(pixel);
    Name front;
    for (const BoardPawn& pawn : Match().board->pawns().All())
      if (engine::Covers(Figure(pawn.data.Id), place) &&
          (!front || Figure(pawn.data.Id).sortingOrder > Figure(front).sortingOrder))
        front = pawn.data.Id;
    return front;
  }
};

}  // namespace

TEST_CASE("in a crowd a click takes the figure that is lit, and lit is the one in front") {
  bool isSecondSeat = false, hasSelection = false;
  SUBCASE("from the first seat") {}
  SUBCASE("from the first seat, with a champion selected") { hasSelection = true; }
  SUBCASE("from the second seat") { isSecondSeat = true; }
  SUBCASE("from the second seat, with a champion selected") { isSecondSeat = hasSelection = true; }
  Throng throng(isSecondSeat);
  PlayerInputController& input = throng.Controller();
  Name playerId = throng.Match().localPlayerId, selected = hasSelection ? throng.Pawn("shark").Id : Name();

  int ownHits = 0, otherHits = 0;
  for (const core::Pawn& pawn : throng.State().Pawns)
    for (float height : {0.85f, 0.5f, 0.15f}) {
      CAPTURE(pawn.Id.String());
      CAPTURE(height);
      // Each round starts from the same selection, whatever the click before it selected.
      input.DeselectCurrentPawn();
      if (selected) input.SelectPawnById(selected);
      Vec2 pixel = throng.PixelOn(pawn.Id, height);
      Name front = throng.FrontmostAt(pixel);  // before the figures move on
      throng.Point(pixel);
      Name lit = input.hoveredPawnId;
      CHECK(lit == (front ? front : pawn.Id));  // between the legs is the tile that it stands on
      if (!lit) continue;
      const core::Pawn& target = throng.State().RequirePawn(lit);
      core::Position tile = *input.hoveredTile;
      bool isBehind = lit == selected && !throng.State().GetPawnAt(tile);  // who is selected lets free tiles through
      CHECK((isBehind || tile == target.Position));

      throng.Click(pixel);
      bool isOwn = target.PlayerId == playerId;
      ++(isOwn ? ownHits : otherHits);
      if (isOwn) CHECK(input.selectedPawnId == lit);
      else if (!selected) CHECK_FALSE(input.selectedPawnId);
      // The tile was copied before the click, so an action planned by this click has to aim at
      // what was hovered then.
      for (const core::GameAction& action : throng.Match().PendingActions()) CHECK(action.TargetPosition == tile);
      input.CancelPawnActions(selected);
      throng.Run(0.5);  // or the next click would be the second half of a double click
    }
  // Rounds that light nobody are skipped above, so this makes sure that enough clicks on both
  // sides were really checked.
  CHECK((ownHits > 8 && otherHits > 8));
}
