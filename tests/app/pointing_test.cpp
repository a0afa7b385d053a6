// A board on which everybody stands before somebody else, and a player who clicks on what he sees.
#include "app/player_in_match.h"
#include "engine/skeleton/skeleton_hit.h"
#include "match/board/pawns/board_pawns.h"
#include "match/board/pawns/pawn_figure.h"
#include "match/orchestration/planning/turn_planning.h"
#include "net/match/match_channel.h"

using base::Vec2, core::Position;

namespace {

// Starts a real duel and then replaces its state with a crowded one, as if the server had
// announced another match.
struct InCrowd : PlayerInMatch {
  explicit InCrowd(bool isFirst) {
    StartDuel();
    core::GameState crowd = State();
    // The new id lets the wait below tell the crowd from the duel it replaces.
    crowd.GameId = "crowd";
    int place = 0;
    for (core::Pawn& pawn : crowd.Pawns) {
      // Rows of four from (3, 3) on: place 5 stands at (3 + 1, 3 + 1) = (4, 4).
      pawn.Position = {3 + place % 4, 3 + place / 4};
      ++place;
    }
    // Swaps the seats, so that the case covers both sides of the board.
    if (isFirst) std::ranges::reverse(crowd.Players);
    network().match.OnGameStart.Raise("crowd", {}, crowd);
    RunUntil([&] { return State().GameId == "crowd"; });
    WaitUntilPlanning(0);
  }

  // Feet, chest and head, as far as they can be seen.
  std::vector<Vec2> PartsOf(const match::BoardPawn& pawn) const {
    // Goes up from the middle of the tile in steps of 0.1 and keeps the points that the figure
    // covers. The outermost ones are left out, as they lie on its edge: of 20 points it returns
    // numbers 1, 10 and 18.
    engine::SkeletonGraphic& figure = *match::PawnFigure(pawn.object).Skeleton();
    const engine::Camera& camera = *engine::Camera::Main(Match().world());
    Vec2 feet = Match().board->grid().GridToWorld(pawn.Tile()).Flat();
    std::vector<Vec2> covered;
    for (float height = 0; height < 4; height += 0.1f)
      if (engine::Covers(figure, feet + Vec2{0, height}))
        covered.push_back(camera.WorldToScreen(feet + Vec2{0, height}));
    REQUIRE(covered.size() > 3);
    return {covered[1], covered[covered.size() / 2], covered[covered.size() - 2]};
  }

  void Forget() {
    while (Controller().HasSomethingToCancel()) Press(engine::Key::Escape);
    // Removes one action at a time and leaves two steps for the server's answer before looking
    // again.
    while (!Match().PendingActions().empty()) {
      Match().planning().RemoveLastAction();
      Run(2 * step);
    }
  }
};

}  // namespace

TEST_CASE("in a crowd a click takes what is lit, on every part of every figure") {
  for (bool isFirst : {false, true}) {
    CAPTURE(isFirst);
    InCrowd ann(isFirst);
    base::Name moving = ann.Pawn("shark").Id;
    int figures = 0;
    for (bool hasSelected : {false, true})
      for (const match::BoardPawn& pawn : ann.Match().board->pawns().All())
        for (Vec2 part : ann.PartsOf(pawn)) {
          ann.Forget();
          if (hasSelected) ann.Controller().SelectPawnById(moving);
          ann.Point(part);
          // Read before the click, which may change what is hovered. Another figure may cover this
          // part, so the checks go by the pawn that is lit, not by the one aimed at.
          const core::Pawn* lit = ann.Controller().HoveredPawn();
          Position tile = *ann.Controller().hoveredTile;
          CAPTURE(pawn.data.Id.String());
          REQUIRE(lit);
          figures += lit->Id == pawn.data.Id;
          ann.PressAndLetGo(part);
          bool isOwn = lit->PlayerId == ann.Match().localPlayerId;
          // An own pawn becomes the selected one. A click on another's leaves the selection as it
          // was: the shark, or nobody.
          base::Name selected = isOwn ? lit->Id : hasSelected ? moving : base::Name();
          CHECK(ann.Controller().selectedPawnId == selected);
          for (const core::GameAction& action : ann.Match().PendingActions()) CHECK(action.TargetPosition == tile);
        }
    CHECK(figures > 30);  // most parts can be seen
  }
}
