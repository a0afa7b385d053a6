/*
 * Plays random matches for a limited time and checks that resolving a turn is repeatable. Each
 * seed makes a state and plans for up to four turns, and each result becomes the next state. A
 * turn is resolved with events, without events into a reused result and, for some seeds, on
 * several threads at once; the outcomes must agree.
 */
#include <doctest/doctest.h>

#include <chrono>
#include <cstdlib>
#include <thread>

#include "base/json.h"
#include "core/model/bounds.h"
#include "core/model/turn_events.h"
#include "core/rules/action_validator.h"
#include "core/rules/turn_resolver.h"
#include "random_match.h"

using namespace core;

namespace {

double FuzzSeconds() {
  const char* seconds = std::getenv("QUENVALE_FUZZ_SECONDS");  // more of it on demand
  // Two seconds unless the variable is set. Text that is no number counts as 0, and then no seed
  // is tried.
  return seconds ? std::atof(seconds) : 2;
}

}  // namespace

TEST_CASE(
    "any state and any plans that are let in resolve: alike on every thread, whoever listens, the input untouched") {
  auto until = std::chrono::steady_clock::now() + std::chrono::duration<double>(FuzzSeconds());
  TurnResolver resolver, silent;
  silent.Wanted = EventKinds::None();
  // Kept across turns and seeds, so anything left over from an earlier turn would show up in the
  // comparison.
  TurnResult reused;
  ActionValidator validator;
  for (unsigned seed = 1; std::chrono::steady_clock::now() < until; ++seed) {
    // Names the seed in a failure, which is enough to build the same match again.
    CAPTURE(seed);
    RandomMatch match(seed);
    GameState state = match.State();
    REQUIRE(CheckBounds(state) == std::nullopt);
    // A resolved state can leave the bounds that outside states must keep; the match then ends
    // early.
    for (int turn = 0; turn < 4 && !CheckBounds(state); ++turn) {
      auto plans = match.Plans(state);
      // True for seeds 1, 51, 101 and so on, as writing JSON takes longer than comparing.
      bool isThorough = seed % 50 == 1;  // texts also see what copies of a state share
      GameState before = state;
      std::string beforeText = isThorough ? base::WriteJson(state) : "";
      TurnResult result = resolver.Resolve(state, plans);

      REQUIRE(base::Same(state, before));
      if (isThorough) REQUIRE(base::WriteJson(state) == beforeText);
      // An event's Order is its index in the list.
      for (std::size_t i = 0; i < result.Events.size(); ++i) REQUIRE(result.Events[i]->Order == static_cast<int>(i));

      silent.Resolve(state, plans, reused);
      REQUIRE(base::Same(reused.NewState, result.NewState));
      REQUIRE(reused.WinnerId == result.WinnerId);
      if (isThorough) {
        // Sized before the threads start, so the strings stay where the threads write them. Each
        // thread uses a resolver of its own, and joining precedes the comparison.
        std::vector<std::string> others(3);
        std::vector<std::thread> threads;
        for (std::string& other : others)
          threads.emplace_back([&] { other = base::WriteJson(TurnResolver().Resolve(state, plans)); });
        for (std::thread& thread : threads) thread.join();
        for (const std::string& other : others) REQUIRE(other == base::WriteJson(result));
      }

      // The verdicts are not compared; the validator just has to cope with random plans.
      for (PlayerActions& plan : plans) {
        Plan queued;
        for (const GameAction& action : plan.Actions) validator.TryQueue(state, plan.PlayerId, queued, action);
        validator.ValidateActions(state, plan);
      }
      state = result.NewState;
    }
  }
}
