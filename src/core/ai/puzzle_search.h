#pragma once
// The search behind both puzzle opponents: every plan of this turn is tried against the human's, and the best ones get
// a second look at the human's likely replies and the best answers to them.

#include <array>
#include <functional>
#include <stop_token>

#include "core/ai/plan_walk.h"
#include "core/ai/puzzle_score.h"
#include "core/ai/search_budget.h"
#include "core/rules/turn_resolver.h"

namespace core {

class PuzzleSearch {
 public:
  struct Side {
    base::Name aiPlayerId;
    bool expectsJumpsToBombMarks = false;  // of the human's fleeing king
  };
  PuzzleSearch(const PuzzleAIConfig& config, const PuzzleAISettings& settings, Side side, SearchBudget& budget,
               std::stop_token stop);

  // The best plans, best first; at least an empty one.
  std::vector<PlayerActions> GenerateTopCounterActions(const GameState& state, const PlayerActions& playerActions,
                                                       int topN);

  std::function<void(std::string_view)> Log;  // takes a line for each of the best plans

 private:
  std::vector<ScoredCandidate> RunDepth1Search(const GameState& state, const PlayerActions& playerActions);
  std::optional<PlayerActions> FindWinOfOne(const GameState& state, const PlayerActions& playerActions,
                                            const std::vector<PawnOptions>& pawns);
  std::vector<ScoredCandidate> LookAhead(const GameState& state, const PlayerActions& playerActions,
                                         std::vector<ScoredCandidate> best);
  float EvaluateWithLookahead(const GameState& before, const ScoredCandidate& candidate, const GameState& after);
  float FindBestAICounter(const GameState& state, const PlayerActions& playerActions, const GameState& killBaseline);
  std::vector<PlayerActions> GeneratePlayerOptionSets(const GameState& state) const;

  std::vector<PawnOptions> OptionsOf(const GameState& state, const PlayerActions& playerActions, bool isAhead) const;
  const TurnResult& Resolve(const GameState& state, const PlayerActions& playerActions, const PlayerActions& plan);
  bool HasWon(const GameState& state) const;
  void LogBest(std::string_view depth, const std::vector<ScoredCandidate>& sorted, int count) const;

  const PuzzleAIConfig& _config;
  const PuzzleAISettings& _settings;
  Side _side;
  SearchBudget& _budget;
  std::stop_token _stop;
  PuzzleScore _score;
  TurnResolver _resolver;
  std::array<PlayerActions, 2> _plans;  // these two keep their memory from turn to turn
  TurnResult _result;
};

}  // namespace core
