/*
 * Checks the order in which PlanWalk goes through the options of several pawns when no more than a
 * given number may act. Walk writes each plan as pawn and column, so a2b6 means that a goes to 2
 * and b to 6. An empty plan leaves nothing but its space.
 */
#include "core/ai/plan_walk.h"

#include <doctest/doctest.h>

#include "base/text.h"

using namespace core;

namespace {

// Pawns that can step to these columns, or stay on their own one, which comes first.
std::string Walk(const std::vector<std::vector<int>>& pawns, int acting) {
  std::vector<PawnOptions> options;
  std::vector<Pawn> all(pawns.size());
  for (std::size_t i = 0; i < pawns.size(); ++i) {
    all[i].Id = std::string(1, static_cast<char>('a' + i));
    all[i].Position = {pawns[i][0], 0};
    OptionList list(all[i]);
    for (std::size_t step = 1; step < pawns[i].size(); ++step) list.StepTo({pawns[i][step], 0});
    options.push_back(list.Take());
  }
  std::vector<std::string> plans;
  for (PlanWalk walk("p", options, acting); walk.Next();)
    plans.push_back(base::Join(walk.Plan().Actions, "", [](const GameAction& action) {
      return action.PawnId.String() + std::to_string(action.TargetPosition.X);
    }));
  return base::Join(plans, " ");
}

}  // namespace

TEST_CASE("plans come choice by choice, the last pawn's options first, without those that stack pawns") {
  CHECK(Walk({{1, 2}}, 3) == " a2");
  CHECK(Walk({{1, 2, 3}, {5, 6, 7}}, 2) == " b6 b7 a2 a2b6 a2b7 a3 a3b6 a3b7");
  // Each pair of pawns starts over with the empty plan, hence the double spaces.
  CHECK(Walk({{1, 2}, {5, 6}, {8, 9}}, 2) == " b6 a2 a2b6  c9 a2 a2c9  c9 b6 b6c9");
  // a5 alone is missing, since b still stands on 5; a5b2 is fine because b leaves.
  CHECK(Walk({{1, 5, 2}, {5, 2}}, 2) == " b2 a5b2 a2");
  CHECK(Walk({{1, 5, 2}, {5, 2}}, 1) == " a2  b2");
  CHECK(Walk({{1, 2}, {5, 6}}, 0) == "");
  CHECK(Walk({{1, 2}, {1, 3}, {4, 5}}, 1) == "a2 b3");  // two on one tile: one of them has to leave
  CHECK(Walk({{1}, {1}, {4, 5}}, 3) == "");
  CHECK(GetCombinations(3, 2) == std::vector<std::vector<int>>{{0, 1}, {0, 2}, {1, 2}});
  CHECK(GetCombinations(2, 0) == std::vector<std::vector<int>>{{}});
}
