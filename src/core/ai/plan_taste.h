#pragma once
// What makes an opponent play like somebody, whatever a plan is worth: it likes to act, shoots at nobody without hope,
// and gives each of its champions a turn.

#include "base/random.h"
#include "core/model/action.h"
#include "core/model/game_state.h"

namespace core {

class PlanTaste {
 public:
  PlanTaste(const GameState& state, base::Name playerId, base::Random& random);
  float Of(const PlayerActions& plan) const;

 private:
  bool IsStrike(const GameAction& action) const;
  const GameState& _state;
  std::vector<base::Name> _eager;  // they want to play this turn
};

}  // namespace core
