/*
 * Times the puzzle search and the match opponent on one mid-game position and hands each figure to
 * `take`. The puzzle search runs three times with growing plan limits, the match opponent once,
 * each under `Seconds`, which counts processor time. The position is built once and serves all the
 * runs.
 */
#include "core/ai/opponent_speed.h"

#include <ctime>

#include "core/ai/game_ai.h"
#include "core/ai/puzzle_ai.h"
#include "core/planning/local_action_server.h"
#include "core/scenario/middle_game.h"

namespace core {
namespace {

// Of the core's own time, however busy the machine is.
template <class Call>
double Seconds(Call call) {
  std::clock_t start = std::clock();
  call();
  return double(std::clock() - start) / CLOCKS_PER_SEC;
}

}  // namespace

void MeasureOpponents(const std::function<void(std::string_view name, double value, std::string_view unit)>& take) {
  MiddleGame game = MakeMiddleGame();
  base::Name human = game.plans[0].PlayerId, computer = game.plans[1].PlayerId;
  auto solve = [&](int plans) {
    PuzzleAI puzzle({.actionsPerTurn = 3, .aiMaxEvaluations = plans, .winConditions = {{}}, .humanPlayerId = human});
    double seconds = Seconds([&] { puzzle.GenerateCounterActions(game.state, computer, game.plans[0]); });
    // The rate comes from the plans really tried, not from the limit: 18000 plans in 3 seconds
    // give 6000 per second.
    return std::pair(seconds, puzzle.LastEvaluationCount() / seconds);
  };
  solve(1000);  // the first search fills caches
  auto [half, halfRate] = solve(5000);
  auto [full, rate] = solve(20000);
  take("plans.per_second", rate, "plans");
  take("puzzle.5000", half, "s");
  take("puzzle.20000", full, "s");

  GameAIConfig hard = GameAIConfig::Of(OpponentLevel::Hard);
  hard.humanPlayerId = human;
  GameAI match(hard);
  LocalActionServer planner;
  double seconds = Seconds([&] { match.GenerateActions(game.state, computer, planner); });
  take("match.plans", match.LastEvaluationCount(), "plans");
  take("match.turn", seconds, "s");
}

}  // namespace core
