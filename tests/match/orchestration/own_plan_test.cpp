// What a player's planning asks for beyond the rules.
#include "match/orchestration/planning/own_plan.h"

#include "content/puzzles/puzzle_match.h"
#include "content/puzzles/puzzle_opponent.h"
#include "core/model/spell.h"
#include "core/rules/turn_resolver.h"
#include "core/scenario/notation.h"
#include "match/board/table.h"

using namespace match;

namespace {

// A table whose pawns the orders name by letter: S is Shark, J Jiraya, T Tioo, A Sakor and G
// Gobgg. K is the king or Kyria, whichever a case adds.
struct Planned : Table {
  Planned() {
    Place("shark", {3, 2}).SetStartingLevel(EvolutionLevel::Gold);
    Place("jiraya", {2, 2});
    Place("tioo", {1, 0}).SetStartingLevel(EvolutionLevel::Silver);
    Place("sakor", {2, 0}).SetStartingLevel(EvolutionLevel::Silver);
    Place("gobgg", {7, 4}).SetStartingLevel(EvolutionLevel::Gold);
    Place("narkuss", {6, 8}, "player2");
  }

  // Reads each order against the state as it stands, not as earlier orders would leave it. An
  // order that can't be read is dropped without notice, so the plan may be shorter than the text.
  core::Plan Read(std::string_view orders) {
    core::Plan plan;
    for (std::string_view order : base::Split(orders, "; "))
      if (auto action = core::Notation(state).ReadAction(order, state)) plan.push_back(*action);
    return plan;
  }
  // Plans everything but the last order, and gives the reason why that one is refused.
  std::string Refusal(std::string_view orders) {
    // Needs at least one readable order, since the last one is taken off the plan. The key is
    // empty when that order is accepted.
    core::Plan plan = Read(orders);
    core::GameAction last = plan.back();
    plan.pop_back();
    return OwnPlan(state, "player1", plan).Check(last).Refusal.Message().Key;
  }
};

}  // namespace

TEST_CASE("an order that would come to nothing is refused, whichever was given first") {
  Planned table;
  // The swap puts Jiraya on 3,2, so a hook aimed at 3,2 would hit his own tile. From there 2,3 is
  // a diagonal away and counts as too far, although it lies next to his old place.
  CHECK(table.Refusal("S casts swap 2,2; J casts hook 3,2") == "refusal.too_near");
  CHECK(table.Refusal("J casts hook 3,2; S casts swap 2,2") == "refusal.too_near");
  CHECK(table.Refusal("S casts swap 2,2; J casts hook 2,3") == "refusal.too_far");
  // Gobgg aims at his own tile, and the order stands even though the swap takes him away from it.
  CHECK(table.Refusal("S casts swap 7,4; G casts boom 7,4").empty());

  // Tioo's walk leaves a shadow on 1,0, which blocks the slash to that tile. If Sakor walks there
  // instead, no shadow is left.
  CHECK(table.Refusal("T moves 4,0; A casts slash 1,0") == "refusal.shadow_stays");
  CHECK(table.Refusal("T moves 4,0; A moves 1,0").empty());  // then there is no shadow
}

TEST_CASE("a shield passes through a shadow, but an exchange moves it") {
  Planned table;
  core::PlayerActions walk{"player1", table.Read("T moves 4,0")};
  // The walk is really resolved, so the shadow stands on the board and is not just foreseen from a
  // plan.
  table.state = core::TurnResolver().Resolve(table.state, {&walk, 1}).NewState;
  CHECK(table.Refusal("S casts shield 1,0") == "refusal.aims_at_no_ally");
  CHECK(table.Refusal("S casts shield 2,0").empty());
  CHECK(table.Refusal("S casts swap 1,0").empty());
}

namespace {

// Tioo has fallen, and Shark can change places with the king.
struct Exchange : Planned {
  Exchange() {
    Place("king", {0, 5});
    Pawn("player1_tioo_0").IsAlive = false;
    state.Players[0].Energy = 20;
  }
  core::Pawn& Pawn(base::Name id) { return state.RequirePawn(id); }

  // The tiles where the king could revive Tioo once the given orders are taken into account, each
  // with the order that brings it about.
  std::vector<OwnPlan::Revival> Revivals(std::string_view orders) {
    return OwnPlan(state, "player1", Read(orders)).Revivals(Pawn("player1_king"), "player1_tioo_0");
  }
  // Checks the plan by the rules, plays it with the real resolver and tells where Tioo came back,
  // or None if he stays fallen. This holds what OwnPlan foresees against what happens.
  core::Position Revived(core::Plan plan) {
    core::PlayerActions turn{"player1", std::move(plan)};
    CHECK(core::ActionValidator().ValidateActions(state, turn));
    core::GameState after = core::TurnResolver().Resolve(state, {&turn, 1}).NewState;
    const core::Pawn& tioo = after.RequirePawn("player1_tioo_0");
    return tioo.IsAlive ? tioo.Position : core::Position::None;
  }
};

}  // namespace

TEST_CASE("a king revives beside the place that an exchange gives him, whichever was planned first") {
  Exchange table;
  // The king stands at the edge, x = 0, so three of his four neighbours are on the board: 0,4, 0,6
  // and 1,5.
  CHECK(table.Revivals("").size() == 3);
  std::vector<OwnPlan::Revival> offered = table.Revivals("S casts swap 0,5");
  REQUIRE(offered.size() == 1);
  CHECK(offered[0].tile.DistanceTo({3, 2}) == 1);
  core::Plan plan = table.Read("S casts swap 0,5");
  CHECK(core::ActionValidator().TryQueue(table.state, "player1", plan, offered[0].order));
  CHECK(table.Revived(plan) == offered[0].tile);

  CHECK(table.Refusal("K revives T 0,4; S casts swap 0,5").empty());
  plan = table.Read("K revives T 0,4; S casts swap 0,5");
  // The order still aims at 0,4, beside the king's old place, but the exchange takes him to 3,2.
  // ComesTo must name the tile that the resolver really uses.
  CHECK(table.Revived(plan) == OwnPlan(table.state, "player1", plan).ComesTo(plan[0]));
}

TEST_CASE("without a free tile at his new place a king revives nobody") {
  Exchange table;
  // Jiraya already holds 2,2, so these three close the last free neighbours of 3,2, where the
  // exchange takes the king.
  table.Place("wakz", {3, 1});
  table.Place("huz", {4, 2});
  table.Place("kyria", {3, 3});
  CHECK(table.Revivals("S casts swap 0,5").empty());
  CHECK(table.Refusal("S casts swap 0,5; K revives T 0,4") == "refusal.stays_fallen");
  CHECK(table.Refusal("K revives T 0,4; S casts swap 0,5") == "refusal.stays_fallen");
}

TEST_CASE("nobody jumps to where a creature still stands, and none is called onto an ally") {
  Planned table;
  table.Place("kyria", {4, 1});
  core::PlayerActions call{"player1", table.Read("K casts kyria_minou 3,1")};
  table.state = core::TurnResolver().Resolve(table.state, {&call, 1}).NewState;
  // The creature called earlier stands on 3,1, and planning another call to 5,1 does not free that
  // tile for Sakor's dash.
  CHECK(table.Refusal("K casts kyria_minou 5,1; A casts slash 3,1") == "refusal.dash_tile_held");
  OwnPlan plan(table.state, "player1", table.Read("K casts kyria_minou 5,1"));
  const core::Pawn& sakor = table.state.RequirePawn("player1_sakor_0");
  const core::Spell& slash = *sakor.FindAvailableSpellById("slash");
  CHECK_FALSE(plan.MayTarget(sakor, slash, {3, 1}));
  CHECK(plan.MayTarget(sakor, slash, {3, 0}));
  // Changing places with the creature puts Shark on 3,1, so the call would land on an ally.
  CHECK(table.Refusal("S casts swap 3,1; K casts kyria_minou 3,1") == "refusal.summon_tile_held");
}

TEST_CASE("who overheats can't do it again") {
  Planned table;
  core::PlayerActions boom{"player1", table.Read("G casts boom 7,4")};
  CHECK(table.Refusal("G casts boom 7,4").empty());
  // The first boom only starts a countdown. Once that runs in the state, the same order is
  // refused.
  table.state = core::TurnResolver().Resolve(table.state, {&boom, 1}).NewState;
  CHECK(table.Refusal("G casts boom 7,4") == "refusal.counts_down_already");
}

TEST_CASE("nothing that solves a puzzle is refused") {
  SetUpMatchAssets();
  for (const auto& file : content::Get().puzzleFiles)
    for (const content::DrawnPuzzle& puzzle : file.puzzles) {
      CAPTURE(puzzle.puzzleId);
      content::PuzzleMatch match(puzzle);
      content::PuzzleOpponent opponent(puzzle, match.State());
      for (const content::PuzzleSolutionTurn& turn : puzzle.solution) {
        // Grows order by order, so each one is checked against those entered before it, as when a
        // player plans.
        core::PlayerActions entered{"player1", {}};
        for (const core::GameAction& order : content::PuzzleMatch::ToPlan(turn, "player1", match.State()).Actions) {
          CHECK(OwnPlan(match.State(), "player1", entered.Actions).Check(order).Refusal.Message().Message == "");
          core::ActionValidator::QueueAction(match.State(), entered.Actions, order);
        }
        match.Play(entered, opponent.Plan(match.State(), entered, match.TurnCount()));
        // The opponent has to see the state that the turn led to before it plans the next one.
        opponent.SeeTurn(match.State());
      }
    }
}
