#pragma once
// Plans the enemies of a tower-defence board: they march on the defender's king and use their spells on the way.

#include "base/random.h"
#include "core/model/action.h"
#include "core/model/game_state.h"

namespace core {

class TowerDefenseAI {
 public:
  explicit TowerDefenseAI(base::Random random = base::Random()) : _random(random) {}

  // Archers dodge what the human has planned, where that is known.
  PlayerActions GenerateActions(const GameState& state, base::Name playerId,
                                const PlayerActions* playerActions = nullptr);

 private:
  base::Random _random;  // chooses among equally good targets
};

}  // namespace core
