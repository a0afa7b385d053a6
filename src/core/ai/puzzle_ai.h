#pragma once
// Plays the computer's side of a puzzle: given the plan that the human has made for this turn, it finds an answer. It
// may run on any thread and touches nothing but its own copies. A search that is stopped throws base::JobCancelled.

#include <functional>
#include <stop_token>

#include "core/ai/puzzle_settings.h"
#include "core/model/action.h"

namespace core {

struct GameState;

// Bounded by a number of tried plans, so the same turn always gets the same answer.
class PuzzleAI {
 public:
  explicit PuzzleAI(PuzzleAIConfig config, PuzzleAISettings settings = {})
      : _config(std::move(config)), _settings(settings) {}

  PlayerActions GenerateCounterActions(const GameState& state, base::Name aiPlayerId,
                                       const PlayerActions& playerActions, std::stop_token stop = {});
  // Up to `topN` plans, best first; at least an empty one.
  std::vector<PlayerActions> GenerateTopCounterActions(const GameState& state, base::Name aiPlayerId,
                                                       const PlayerActions& playerActions, int topN,
                                                       std::stop_token stop = {});
  int LastEvaluationCount() const { return _lastEvaluationCount; }  // plans that the last search tried

  std::function<void(std::string_view)> Log;  // takes a line for each of the best plans

 private:
  PuzzleAIConfig _config;
  PuzzleAISettings _settings;
  int _lastEvaluationCount = 0;
};

struct TimedPuzzleAIConfig : PuzzleAIConfig {
  int aiTimeLimitMs = 0;
};

// The same search bounded by the clock as well; it looks further ahead than its plans alone would allow.
class TimedPuzzleAI {
 public:
  explicit TimedPuzzleAI(TimedPuzzleAIConfig config, PuzzleAISettings settings = {})
      : _config(std::move(config)), _settings(settings) {}
  // From the puzzle itself.
  template <class Puzzle>
    requires requires(const Puzzle& puzzle) { puzzle.EffectiveActionsPerTurnBot(); }
  explicit TimedPuzzleAI(const Puzzle& puzzle)
      : TimedPuzzleAI(TimedPuzzleAIConfig{{.actionsPerTurn = puzzle.EffectiveActionsPerTurnBot(),
                                           .aiMaxEvaluations = puzzle.aiMaxEvaluations,
                                           .winConditions = puzzle.winConditions},
                                          puzzle.aiTimeLimitMs}) {}

  PlayerActions GenerateCounterActions(const GameState& state, base::Name aiPlayerId,
                                       const PlayerActions& playerActions, std::stop_token stop = {}) const;
  std::vector<PlayerActions> GenerateTopCounterActions(const GameState& state, base::Name aiPlayerId,
                                                       const PlayerActions& playerActions, int topN,
                                                       std::stop_token stop = {}) const;

 private:
  TimedPuzzleAIConfig _config;
  PuzzleAISettings _settings;
};

}  // namespace core
