/*
 * Checks the curve of a planned arrow by its numbers, then the renderer's bookkeeping in a running
 * match. A move is entered by mouse, and after each selection, hiding or restoring the heads below
 * the renderer's object are counted: a pawn drawn twice shows up as a second head, a forgotten one
 * as none.
 */
#include "match/board/board_renderer.h"
#include "match/board/contents/planned_views.h"
#include "match/input/action_arrow_renderer.h"
#include "match/input/player.h"

using namespace match;

namespace {

struct Planner : PlayerAtMouse {
  // The base is constructed before this member, so hud already exists when the reference is bound.
  ActionArrowRenderer& arrows = *hud->arrowRenderer;
  std::vector<base::Name> shown;
  int cleared = 0;

  Planner() {
    arrows.WhileAlive(arrows.OnArrowsShown, [this](base::Name pawnId) { shown.push_back(pawnId); });
    arrows.WhileAlive(arrows.OnArrowsCleared, [this] { ++cleared; });
    Run(0.05f);
  }
  int Heads() {
    Run(0.05f);  // what was destroyed is gone
    int heads = 0;
    for (engine::Object* child : arrows.object().Children()) heads += child->Name() == "ArrowHead";
    return heads;
  }
  base::Name Move(std::string_view champion) {
    const core::Pawn& pawn = Pawn(champion);
    Enter({.PawnId = pawn.Id, .TargetPosition = {pawn.Position.X, pawn.Position.Y + 1}});
    return pawn.Id;
  }
};

}  // namespace

TEST_CASE("an arrow rises with its length and ends where its head begins") {
  ArrowLook look;
  CHECK(ArrowPath::Over({0, 0}, {1, 0}, 0, look).control.y == doctest::Approx(0.25f + 0.4f));
  CHECK(ArrowPath::Over({0, 0}, {4, 0}, 0, look).control.y == doctest::Approx(0.25f + 1.4f));
  ArrowPath path = ArrowPath::Over({0, 0}, {4, 0}, 0, look);
  float left = (path.end - path.Line(look).back()).Length();
  CHECK(left < look.arrowHeadLength);
  CHECK(left > 0);
  // The head is now longer than the whole arrow, and the line must still keep its 25 points
  // instead of being cut to nothing.
  look.arrowHeadLength = 100;
  CHECK(path.Line(look).size() == 25);
}

TEST_CASE("a selected pawn shows its plan, and all plans together show each pawn once") {
  Planner player;
  base::Name shark = player.Move("shark");
  CHECK(player.Heads() == 1);
  CHECK(player.shown.back() == shark);
  // The pointer still rests where the move was clicked, so it is taken away too before the heads
  // are counted.
  player.input->DeselectCurrentPawn();
  player.Point({1, 1});
  CHECK(player.Heads() == 0);
  CHECK(player.cleared > 0);

  player.arrows.ShowArrowsForPawn(shark);
  player.arrows.ShowArrowsForPawn(shark);
  CHECK(player.Heads() == 1);
  player.arrows.ClearExternalArrows();
  player.arrows.SetShowAllArrows(true);
  CHECK(player.Heads() == 1);
  // With all plans on show, selecting the pawn and announcing a change both ask for the same arrow
  // again.
  player.input->SelectPawnById(shark);
  player.input->OnActionsChanged.Raise();
  CHECK(player.Heads() == 1);
  player.game->HidePlans();  // something else is on the board
  CHECK(player.Heads() == 0);
  player.input->RestoreActionPreviews();
  CHECK(player.Heads() == 1);
  CHECK(player.hud->ShowsAllArrows());
}
