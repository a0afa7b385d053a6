/*
 * Builds a random state for one seed after another and lets three opponents plan from it until the
 * time is up. An empty plan passes too: what counts is that each search comes back, with its plan
 * under the right player.
 */
#include <doctest/doctest.h>

#include <chrono>
#include <cstdlib>

#include "core/ai/game_ai.h"
#include "core/ai/puzzle_ai.h"
#include "core/ai/simple_ai.h"
#include "core/planning/local_action_server.h"
#include "core/random_match.h"

using namespace core;

TEST_CASE("opponents find a plan, if only an empty one, in any state that is let in") {
  const char* seconds = std::getenv("QUENVALE_FUZZ_SECONDS");  // more of it on demand
  auto until = std::chrono::steady_clock::now() + std::chrono::duration<double>(seconds ? std::atof(seconds) : 2);
  for (unsigned seed = 1; std::chrono::steady_clock::now() < until; ++seed) {
    CAPTURE(seed);
    RandomMatch match(seed);
    GameState state = match.State();
    PlayerActions human = match.Plans(state)[0];
    PuzzleAIConfig config{
        .actionsPerTurn = 1 + static_cast<int>(seed % 3), .aiMaxEvaluations = 40, .humanPlayerId = "p0"};
    // Seed 7, for example, gives condition 1 and two actions per turn.
    config.winConditions = {{.Condition = static_cast<PuzzleWinConditionType>(seed % 6)}};
    CHECK(PuzzleAI(config).GenerateCounterActions(state, "p1", human).PlayerId == "p1");

    LocalActionServer planner;
    // With a minute to spare, the 40 evaluations should end the search, not the clock.
    PlayerActions plan = GameAI({.timeLimitMs = 60'000, .maxEvaluations = 40, .humanPlayerId = "p0"})
                             .GenerateActions(state, "p1", planner);
    CHECK(plan.PlayerId == "p1");
    CHECK(SimpleAI(base::Random(seed)).GenerateActions(state, "p1", planner).PlayerId == "p1");
  }
}
