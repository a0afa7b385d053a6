/*
 * Sets the puzzle opponent tasks with a known good answer and checks what its answer leads to,
 * then how the search behaves at its limits: budget, stop request and time. Unlike the match
 * opponent it is given the human's plan and replies to it. Positions are scenario text, read by
 * Setup, and the searches are bounded by a number of evaluated plans, so that results can be
 * repeated.
 */
#include "core/ai/puzzle_ai.h"

#include <doctest/doctest.h>

#include "base/worker.h"
#include "core/rules/turn_resolver.h"
#include "core/setup.h"

using namespace core;

namespace {

// The one win condition is left at its default.
PuzzleAIConfig Config(int plans, int actions = 3) {
  return {.actionsPerTurn = actions, .aiMaxEvaluations = plans, .winConditions = {{}}, .humanPlayerId = "p1"};
}

}  // namespace

// Capitals are the human's, who has planned what stands below the board. What must stand there after the answer.
TEST_CASE("the puzzle opponent finds the best reply") {
  struct Case {
    std::string title, position, after;
  };
  // The distances are chosen so that a near miss fails. In the second case K starts 5 tiles from
  // c, out of reach of 1 step and 3 of range, but goes to 2,0, which is exactly 3 away. With the
  // ice both K, at 5 tiles, and A, at 4, are in range, so holding the king is a real choice.
  for (auto& [title, position, after] :
       {Case{"it steps into range and shoots the king", R"(| K . . . . . k |
| . . . . c . . |
c  Mobility=2
  shot  Range=4)",
             "K IsAlive=false"},
        Case{"it shoots where the king is going", R"(| K . . . . . k |
| . . . . c . . |
K  Mobility=3
c  Mobility=1
  shot  Range=3
K moves 2,0)",
             "K IsAlive=false"},
        Case{"the king leaves the tile that is under attack", R"(| K . . . . . k |
| . . . . A . . |
k  Mobility=2 DuelScore=1
A  Mobility=4 DuelScore=5
A moves 6,0)",
             "k IsAlive=true"},
        Case{"a king that is held is saved by a shot before the duel", R"(| K . . . . . k |
| . . . . A . . |
| . . . . . . c |
k  DuelScore=1
A  Mobility=4 DuelScore=5
c  Mobility=1 DuelScore=1
  shot  Range=3 DuelPhase=PreDuel
A moves 6,0)",
             "k IsAlive=true"},
        Case{"a weaker champion is taken, a stronger one left alone", R"(| K . . . . . . . k |
| . . . A . . . . . |
| . . . . . . . . . |
| . . . b . . . . . |
| . . . . . . . . . |
| . . . C . . . . . |
A  DuelScore=2 Mobility=0
C  DuelScore=9 Mobility=0
b  DuelScore=3 Mobility=2)",
             "A IsAlive=false"},
        Case{"a fallen champion comes back", R"(| K . . . . . . . k |
k  Mobility=0
c  RespawnCost=3
p2  Energy=3)",
             "c IsAlive=true"},
        Case{"of many, the last one sees the king beside him", R"(| k . a . b . c . |
| . . . . . . . . |
| . . . . . . K d |
K  Mobility=0
k  Mobility=2
a  Mobility=2
b  Mobility=2
c  Mobility=1
d  Mobility=1 DuelScore=5)",
             "K IsAlive=false"},
        Case{"it holds the king rather than the champion", R"(| K . . . . . . . k |
| . . . . . . . . . |
| . . . b . . . . . |
| . . . . . . . . . |
| . . . . . A . . . |
K  Mobility=2
b  Mobility=0
  ice  Type=Control Range=5 AppliedEffect=Freeze AppliedEffectDuration=2
A  Mobility=2)",
             "K has Freeze"},
        Case{"a champion steps out of the way of a shot", R"(| K A . . . . . . k |
| . . . . . . . . . |
| . . . . b . . . . |
A  Mobility=0
  bomb  Range=9
b  Mobility=1
A casts bomb 4,2)",
             "b IsAlive=true"}}) {
    CAPTURE(title);
    Setup setup(position);
    REQUIRE(setup.run.Failures().empty());
    PlayerActions answer = PuzzleAI(Config(400)).GenerateCounterActions(setup.State(), "p2", setup.PlanOf("p1"));
    CAPTURE(setup.Write(answer.Actions));
    // The answer is written under the position, which already holds the human's plan, and the
    // whole is run as a scenario. So the outcome is checked and not the moves: another plan that
    // reaches it passes too.
    std::string played = position + "\n";
    for (const GameAction& action : answer.Actions) played += setup.run.Notation().Write(action) + "\n";
    CHECK(Setup(played + "->\n" + after).run.Failures() == std::vector<std::string>());
  }
}

TEST_CASE("the puzzle opponent looks ahead: it leaves a champion for the king that it can shoot a turn later") {
  // A stands 2 tiles from b and can be shot at once. K is 6 away: b needs this turn to reach 4,0,
  // and next turn 2 more steps and the shot's 2 tiles.
  Setup setup(R"(| K . . . . . b . A |
| . . . . . . . . . |
| . . . . . . . . . |
| . . . . . . . . . |
| C . . . . . . . k |
K  Mobility=0
k  Mobility=0
A  Mobility=0 DuelScore=1
C  Mobility=0 DuelScore=9
b  Mobility=2 DuelScore=2
  shot  Range=2)");
  auto answer = [&](int plans) {
    return setup.Write(PuzzleAI(Config(plans)).GenerateCounterActions(setup.State(), "p2", {"p1", {}}).Actions);
  };
  CHECK(answer(60) == "b casts shot 8,0");  // no plans left to look ahead with
  // Only the first action matters; what else the plan holds is left open.
  CHECK(answer(5000).starts_with("b moves 4,0"));
}

TEST_CASE("the search keeps to its budget and gives the same answer every time") {
  Setup setup(R"(| K . . A . . . k |
| . . . . . b . . |
| . C . . . . d . |
A  Mobility=2 DuelScore=2
  shot  Range=3
C  Mobility=2
b  Mobility=2 DuelScore=2
  shot  Range=3
d  Mobility=3
  hook  Type=Displacement Shape=Line AreaHeight=4 Range=4
A moves 4,0)");
  for (int plans : {0, 1, 50, 700}) {
    CAPTURE(plans);
    PuzzleAI opponent(Config(plans));
    auto best = opponent.GenerateTopCounterActions(setup.State(), "p2", setup.PlanOf("p1"), 20);
    // A budget of 0 allows no evaluation at all, and still one plan has to come back, hence the
    // max with 1 below.
    CHECK(opponent.LastEvaluationCount() <= plans);
    CHECK(best.size() >= 1);
    CHECK(best.size() <= static_cast<std::size_t>(std::max(plans, 1)));
    // A new opponent with the same budget must give the same plans in the same order, not just the
    // same best one.
    auto again = PuzzleAI(Config(plans)).GenerateTopCounterActions(setup.State(), "p2", setup.PlanOf("p1"), 20);
    REQUIRE(again.size() == best.size());
    for (std::size_t i = 0; i < best.size(); ++i) CHECK(setup.Write(again[i].Actions) == setup.Write(best[i].Actions));
  }
}

TEST_CASE("with nothing to choose the puzzle opponent does nothing") {
  // The king has no tile, so p2 has nobody to move and nothing is evaluated. With a king on the
  // board but no actions allowed, the empty plan is still a candidate and is evaluated once.
  Setup noPawns("| K A . |\nk");
  PuzzleAI opponent(Config(100));
  CHECK(opponent.GenerateCounterActions(noPawns.State(), "p2", {"p1", {}}).Actions.empty());
  CHECK(opponent.LastEvaluationCount() == 0);

  Setup board("| K . k |\nk  Mobility=1");
  PuzzleAI idle(Config(100, 0));
  CHECK(idle.GenerateTopCounterActions(board.State(), "p2", {"p1", {}}, 5).size() == 1);
  CHECK(idle.LastEvaluationCount() == 1);
}

TEST_CASE("a search that is stopped ends at once") {
  Setup setup("| K . . . k |\n| . A . b . |\nb  Mobility=2");
  std::stop_source stop;
  // The stop is asked for before the search begins, so it has to be noticed without a plan being
  // finished. It ends in an exception and not in a half-searched answer.
  stop.request_stop();
  CHECK_THROWS_AS(PuzzleAI(Config(100)).GenerateCounterActions(setup.State(), "p2", {"p1", {}}, stop.get_token()),
                  base::JobCancelled);
}

TEST_CASE("the timed opponent plays like the other within its time, and does nothing without any") {
  Setup setup(R"(| K . . . . . k |
| . . . . c . . |
c  Mobility=2
  shot  Range=4)");
  // A minute is ample for 500 plans, so here the clock shouldn't matter.
  TimedPuzzleAIConfig config{Config(500), 60'000};
  PlayerActions answer = TimedPuzzleAI(config).GenerateCounterActions(setup.State(), "p2", {"p1", {}});
  TurnResult result = TurnResolver().Resolve(setup.State(), {"p1", {}}, answer);
  CHECK(result.WinnerId == "p2");

  // Without time the list isn't empty: it holds one plan without actions, under p2's name.
  config.aiTimeLimitMs = 0;
  auto none = TimedPuzzleAI(config).GenerateTopCounterActions(setup.State(), "p2", {"p1", {}}, 3);
  REQUIRE(none.size() == 1);
  CHECK(none[0].Actions.empty());
  CHECK(none[0].PlayerId == "p2");
}
