/*
 * Tests the helpers that sort, repair and supply plans before a search spends its evaluations on
 * them. Positions and plans are written as scenario text, and the results are mostly turned back
 * into that notation to be compared. Two groups concern the opponent's own plans: can they be
 * entered, and do they differ enough. The others guess at what the human will do, to dodge a spell
 * or to run.
 */
#include "core/ai/plan_checks.h"

#include <doctest/doctest.h>

#include "core/ai/plan_diversity.h"
#include "core/ai/scripted_replies.h"
#include "core/setup.h"

using namespace core;

TEST_CASE("plans that would stack allies or cannot be entered one by one are known beforehand") {
  struct Case {
    std::string title, position;
    bool collides, queueable;
  };
  // The two answers are independent. In the swap with room nobody ends on another's tile, and b
  // can be entered to 2,0 first, then a to 1,0, then b to 0,0. A wall on 2,0 takes that detour
  // away, though the end would be the same. The summon is the reverse: each action can be entered,
  // yet the turn ends in a collision.
  for (auto& [title, position, collides, queueable] :
       {Case{"nobody moves", "| a b . k |", false, true},
        Case{"a chain, in any order", "| a b . k |\na moves 1,0\nb moves 2,0", false, true},
        Case{"onto one who stays", "| a b . k |\na moves 1,0", true, false},
        Case{"a swap with room to step aside", "| a b . k |\na  Mobility=1\nb  Mobility=1\na moves 1,0\nb moves 0,0",
             false, true},
        Case{"a swap without", "| a b # k |\na  Mobility=1\nb  Mobility=1\na moves 1,0\nb moves 0,0", false, false},
        Case{"a dash counts after the step",
             "| a b . k |\na\n  dash  CasterMovesToTarget=true Range=3\na moves 2,0\na casts dash 1,0", true, false},
        Case{"a summon that will run holds its tile",
             "| a b i k |\nb\n  run  IsSummonCharge=true\ni  IsSummon=true SummonOwnerPawnId=b\na moves 2,0\nb casts "
             "run",
             true, true}}) {
    CAPTURE(title);
    Setup setup(position);
    CHECK(HasAlliedCollisions(setup.State(), setup.PlanOf("p2")) == collides);
    CHECK(IsQueueable(setup.State(), setup.PlanOf("p2")) == queueable);
  }
}

TEST_CASE("a spell for an ally follows it to where it goes") {
  // The heal stands before b's move in the plan, and its target still goes along from 1,0 to 2,0.
  Setup setup("| a b . k |\na\n  heal  AllyTargetOnly=true Range=3\na casts heal 1,0\nb moves 2,0");
  PlayerActions plan = setup.PlanOf("p2");
  FollowAllyMoves(setup.State(), plan);
  CHECK(setup.Write(plan.Actions) == "a casts heal 2,0; b moves 2,0");
}

TEST_CASE("the human is expected to step out of a spell that lands next turn, kings first") {
  // The cross covers 1,1 and the tiles beside it, so K on 1,0 and A on 1,1 are both hit.
  const std::string board = R"(| . K . . . |
| . A . . b |
b
  rain  Delay=2 Shape=Cross AreaWidth=1
state PendingDelayedSpells=b:rain:1,1:1:4,1
)";
  auto dodge = [&](const std::string& more, int actions = 3) {
    Setup setup(board + more);
    CHECK(setup.run.Failures() == std::vector<std::string>());
    return setup.Write(BuildDelayedSpellDodge(setup.State(), "p2", "p1", actions).Actions);
  };
  // The king goes first and takes 0,0. For A the tiles one step away are hit too, so it needs both
  // its steps to reach 2,0.
  CHECK(dodge("K  Mobility=1\nA  Mobility=2") == "K moves 0,0; A moves 2,0");
  CHECK(dodge("K  Mobility=1\nA  Mobility=2", 1) == "K moves 0,0");
  CHECK(dodge("K  Mobility=1 StatusEffects=Freeze:0:2\nA  Mobility=0") == "");
  // Frozen, A can't walk, but a dash carries it out.
  CHECK(dodge("A  StatusEffects=Freeze:0:2\n  dash  CasterMovesToTarget=true Range=2") == "A casts dash 0,0");
  // With two turns to go instead of one there is no hurry yet, so no dodge.
  CHECK(dodge("K  Mobility=1\nstate PendingDelayedSpells=b:rain:1,1:2:4,1") == "");
}

TEST_CASE("a chased king runs where its hunters are furthest") {
  auto flee = [](const char* king) {
    Setup setup(std::string("| . . K . a k |\n") + king);
    std::vector<std::string> plans;
    for (const PlayerActions& plan : BuildKingFleeOptions(setup.State(), "p1", "p2", 2, false))
      plans.push_back(setup.Write(plan.Actions));
    return base::Join(plans, " | ");
  };
  // From 0,0 the hunter a is 4 tiles away, from 1,0 it is 3, so the safer tile comes first.
  CHECK(flee("K  Mobility=2") == "K moves 0,0 | K moves 1,0");
  CHECK(flee("K  Mobility=2 StatusEffects=Freeze:0:2") == "");
}

TEST_CASE("plans differ by who acts, or by where") {
  Setup setup("| a b . k |");
  auto plan = [&](std::initializer_list<const char*> lines) {
    PlayerActions actions{"p2", {}};
    for (const char* line : lines)
      actions.Actions.push_back(setup.run.Notation().ReadAction(line, setup.State()).value());
    return actions;
  };
  PlayerActions first = plan({"a moves 1,0", "b moves 2,0"}), near = plan({"a moves 1,1", "b moves 2,1"});
  PlayerActions other = plan({"a moves 1,0"});
  // The same pawns act and each target is one tile off, 1 + 1 = 2. With different pawns acting,
  // tiles aren't compared and the distance is a flat 99.
  CHECK(CandidateDistance(first, near) == 2);
  CHECK(CandidateDistance(first, other) == 99);
  // Up to 5 plans that lie at least 3 apart, best first. The one with 8 is just 2 from the one
  // with 9 and is passed over; the one with 7 is 99 away.
  auto chosen = SelectDiverse(std::vector<ScoredCandidate>{{first, 9}, {near, 8}, {other, 7}}, 5, 3);
  REQUIRE(chosen.size() == 2);
  CHECK(chosen[1].Score == 7);
  CHECK(SelectDiverse({}, 5, 3).empty());
}
