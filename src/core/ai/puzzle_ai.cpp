/*
 * Answers a human's plan by handing the work to a `PuzzleSearch` made for that one call, with a
 * budget to bound it. `PuzzleAI` counts plans alone, while `TimedPuzzleAI` also gives its budget a
 * clock. The calls for a single plan ask for one and take the first, so they rely on the search
 * giving at least one.
 */
#include "core/ai/puzzle_ai.h"

#include "core/ai/puzzle_search.h"

namespace core {

PlayerActions PuzzleAI::GenerateCounterActions(const GameState& state, base::Name aiPlayerId,
                                               const PlayerActions& playerActions, std::stop_token stop) {
  return GenerateTopCounterActions(state, aiPlayerId, playerActions, 1, std::move(stop))[0];
}

std::vector<PlayerActions> PuzzleAI::GenerateTopCounterActions(const GameState& state, base::Name aiPlayerId,
                                                               const PlayerActions& playerActions, int topN,
                                                               std::stop_token stop) {
  // Cleared first, so that a search that throws leaves 0 and not the count of the one before.
  _lastEvaluationCount = 0;
  PlanBudget budget(_config.aiMaxEvaluations);
  PuzzleSearch search(_config, _settings, {aiPlayerId}, budget, std::move(stop));
  search.Log = Log;
  std::vector<PlayerActions> best = search.GenerateTopCounterActions(state, playerActions, topN);
  // The budget is read only now, since the search has been counting its plans in it.
  _lastEvaluationCount = budget.Tried();
  return best;
}

PlayerActions TimedPuzzleAI::GenerateCounterActions(const GameState& state, base::Name aiPlayerId,
                                                    const PlayerActions& playerActions, std::stop_token stop) const {
  return GenerateTopCounterActions(state, aiPlayerId, playerActions, 1, std::move(stop))[0];
}

std::vector<PlayerActions> TimedPuzzleAI::GenerateTopCounterActions(const GameState& state, base::Name aiPlayerId,
                                                                    const PlayerActions& playerActions, int topN,
                                                                    std::stop_token stop) const {
  Stopwatch clock;
  // The clock depends on the machine, so the same turn may get different answers here.
  TimeBudget budget(clock, _config.aiTimeLimitMs, _config.aiMaxEvaluations);
  PuzzleSearch search(_config, _settings, {aiPlayerId, true}, budget, std::move(stop));
  return search.GenerateTopCounterActions(state, playerActions, topN);
}

}  // namespace core
