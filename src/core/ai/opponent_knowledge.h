#pragma once
// What computer players know of pawns that they can't see: where they saw them last.

#include "base/containers.h"
#include "core/model/action.h"
#include "core/model/game_state.h"

namespace core {

class OpponentKnowledge {
 public:
  void InitAILastKnownPositions(const GameState& state);
  void UpdateAILastKnownPositions(const GameState& newState, base::Name aiPlayerId);
  GameState FilterStateForAI(const GameState& state, base::Name aiPlayerId) const;
  void Clear() { _lastKnownPositions.clear(); }

  // The plan without what invisible pawns do.
  static PlayerActions FilterActionsForAI(const PlayerActions& plan, const GameState& state);

 private:
  base::OrderedMap<Position, base::Name> _lastKnownPositions;
};

}  // namespace core
