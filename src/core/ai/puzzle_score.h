#pragma once
// How good a resolved turn is for the computer's side of a puzzle: a sum of hand-tuned terms, higher is better for it.

#include "core/ai/puzzle_settings.h"
#include "core/model/turn_events.h"
#include "core/model/turn_result.h"

namespace core {

struct PuzzleRivals {
  base::Name ai, human;
};

class PuzzleScore {
 public:
  // The events that it reads; a turn to be judged needs no others, and no paths.
  static const EventKinds wanted;

  PuzzleScore(const PuzzleAIConfig& config, const PuzzleAISettings& settings) : _config(config), _settings(settings) {}

  // Kills count from the baseline, so that those of the turn before can be told, too. Without one, from before the
  // turn.
  float ScoreResult(const TurnResult& result, const GameState& before, base::Name aiPlayerId,
                    const GameState* killBaseline = nullptr) const;

 private:
  const PuzzleAIConfig& _config;
  const PuzzleAISettings& _settings;
};

}  // namespace core
