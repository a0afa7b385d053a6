#pragma once
// What computer players know of pawns that they can't see: where they saw them last.

#include "base/containers.h"
#include "match/common.h"

namespace match {

class OpponentKnowledge {
 public:
  void InitAILastKnownPositions(const GameState& state);
  void UpdateAILastKnownPositions(const GameState& newState, Name aiPlayerId);
  GameState FilterStateForAI(const GameState& state, Name aiPlayerId) const;
  void Clear() { _lastKnownPositions.clear(); }

 private:
  base::OrderedMap<Position, Name> _lastKnownPositions;
};

}  // namespace match
