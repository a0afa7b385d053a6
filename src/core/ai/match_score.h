#pragma once
// How good a resolved turn of an offline match is for one side: sums of hand-tuned terms, higher is better for it.

#include "core/model/turn_events.h"
#include "core/model/turn_result.h"

namespace core {

struct MatchScore {
  static const EventKinds wanted;  // the events that it reads

  static float ScoreForHuman(const TurnResult& result, const GameState& before, base::Name humanId, base::Name aiId);
  static float ScoreForAI(const TurnResult& result, const GameState& before, base::Name aiId);
  // What the turn prepares: room for the own king, and champions on their way to the other one.
  static float ScoreOutlook(const GameState& after, base::Name playerId, base::Name enemyId);
};

}  // namespace core
