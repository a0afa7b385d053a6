#pragma once
// Plays the computer's side of matches: it looks for what the human may do, then for the best answer to all of it.
// One call takes up to its time limit, so it belongs on a worker. A search that is stopped throws base::JobCancelled.

#include <stop_token>

#include "core/planning/action_server.h"

namespace core {

enum class OpponentLevel { Easy, Normal, Hard };
ENUM(OpponentLevel, Easy, Normal, Hard)

struct GameAIConfig {
  int timeLimitMs = 500;  // of one call, from its start
  int maxEvaluations = 3500;
  base::Name humanPlayerId = "player1";
  std::uint64_t seed = 0;  // of the match: no opening works twice

  static GameAIConfig Of(OpponentLevel level);  // the better ones try more plans
};

class GameAI {
 public:
  explicit GameAI(GameAIConfig config = {}) : _config(config) {}

  // Submits its actions to the planner and gives the plan that stands there afterwards.
  PlayerActions GenerateActions(const GameState& state, base::Name aiPlayerId, IActionServer& planner,
                                std::stop_token stop = {});
  int LastEvaluationCount() const { return _lastEvaluationCount; }  // plans of both sides that the last call tried

 private:
  GameAIConfig _config;
  int _lastEvaluationCount = 0;
};

}  // namespace core
